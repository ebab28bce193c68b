/*
 * Starts a real fight and brings its fighters to round numbers, so that derived tests can state
 * exact results. Begin has to come first, because the fighters are looked up in the running
 * Controller. Magic then makes an attack, Cast computes its result and leaves it waiting on the
 * target, and Hit also lets the target react to it. Give, Skill and Trait change a fighter
 * directly, and Rebuild works the traits into its values.
 */
using Param = GlassTide.ParamType.Type;

namespace GlassTide.Tests;

/// <summary>A real fight in its first frame, with every fighter at round numbers: 1000 HP, 100 offense, 40 defense, no element.</summary>
public abstract class UnitTest : BattleTest
{
    /// <summary>What <see cref="Magic"/> does to such a fighter: (140 + 100 - 40) + 240 / 24.</summary>
    protected const int Blow = 210;

    /// <summary>
    /// Results are filed on the target under this number, so Cast, the lookup and the reaction must
    /// use the same one.
    /// </summary>
    protected const int ActionNo = 9000;

    protected static CharCtrl2 Hero => Controller.m_player[0];
    protected static CharCtrl2 Friend => Controller.m_player[1];
    protected static CharCtrl2 Foe => Controller.m_enemy[0];
    protected static CharCtrl2 OtherFoe => Controller.m_enemy[1];

    protected void Begin(params Action<Json>[] changes)
    {
        StartFight("q1_1", changes);
        foreach (var unit in Controller.m_player.Concat(Controller.m_enemy))
            RoundOff(unit);
    }

    /// <summary>
    /// Traits and skills go first and the bases are set next, so that ResetBaseParam works from the
    /// round numbers. The HP comes last, when the maximum is already 1000.
    /// </summary>
    protected static void RoundOff(CharCtrl2 unit)
    {
        unit.ResetAppliedTokusei();
        unit.RemoveAppliedSkill();
        unit.RestartStage(CharCtrl2.StartType.Retry);
        unit.m_boostHP = unit.m_subAddHp = unit.m_subAddAtk = unit.m_subAddDef = 0;
        unit.m_model!.m_baseHP = 1000;
        unit.m_model.m_baseOffense = 100;
        unit.m_model.m_baseDefense = 40;
        unit.m_model.m_baseAgi = 0; // nobody acts unasked
        unit.m_element = PersonalityInfo.Element.None;
        unit.ResetBaseParam(false);
        unit.SetHP(1000);
    }

    /// <summary>Enters a row into the magic table, and returns the magic.</summary>
    protected static MagicData Magic(string type = "attack", string state = "", int percent = 0, Action<MstMagic>? more = null)
    {
        var table = ParamWatcher.mst_magic_array.index;
        // The id comes from the size of the table, which grows with each new row, so ids do not
        // repeat. Equal dmgMin and dmgMax leave no spread in the damage.
        var row = new MstMagic { mst_magic_id = $"test{table.Count}", type = type, pow = 140, dmgMin = 1, dmgMax = 1, state = state, percent = percent };
        // Runs before the row is entered, so a changed id is also the one it is stored under.
        more?.Invoke(row);
        table[row.mst_magic_id] = row;
        var magic = new SceneObject(row.mst_magic_id).Add<MagicData>();
        magic.SetInfo(MagicInfo.Find(row.mst_magic_id)!);
        // The ratio multiplies the power of the magic; at 1 a blow stays at 210.
        magic.m_personalityAttackRatio = 1;
        return magic;
    }

    /// <summary>Starts an action, and returns the result that waits on the target.</summary>
    protected static CharCtrl2.RecvActionResult Cast(CharCtrl2 exe, MagicData magic, CharCtrl2 target, int link = 0)
    {
        bool dispelled = false;
        exe.CalcActionResult(ActionNo, exe, [target], magic, link, 1, 0, 1, null, true, 0, ref dispelled);
        return target.FindRecvActionResult(ActionNo)!;
    }

    protected static void Hit(CharCtrl2 exe, MagicData magic, CharCtrl2 target)
    {
        Cast(exe, magic, target);
        target.reaction(magic, ActionNo, false, null);
    }

    protected static bool Give(CharCtrl2 unit, string status, float percent = 100, float seconds = 0, int keepWave = 0) =>
        unit.SetStatus(CharaInfo.GetStatusType(status), percent, seconds, 0, keepWave);

    protected static bool Skill(CharCtrl2 unit, Param type, float percent, int keepWave = 0, int level = 1) =>
        unit.ApplySkill(new SkillInfo.AddParam { m_type = type, m_percent = percent, m_growRate = 10 }, keepWave, level);

    protected static void Trait(CharCtrl2 unit, Param type, float percent = 0, float value = 0, bool ownSide = true) =>
        unit.ApplyTokusei(new TokuseiInfo.AddParam { m_type = type, m_percent = percent, m_value = value }, 1, 1, 1, ownSide);

    /// <summary>
    /// The element is cleared last, so that no advantage enters the damage whatever the resets do
    /// to it.
    /// </summary>
    protected static void Rebuild(CharCtrl2 unit)
    {
        unit.ResetTokuseiParam();
        unit.ResetParam();
        unit.m_element = PersonalityInfo.Element.None;
    }
}
