using System.Collections;

namespace GlassTide;

/// <summary>
/// A developers' scene for taps, chains and flicks. It stands in for the battle's controller: the fighters are frozen, no gesture becomes
/// an action, and the keys 1 to 5 fill or empty a fighter's gauge.
/// </summary>
public sealed class BtlTouchTest : BattleCtrl2
{
    public new const string Scene = "BtlTouchTest";

    const int KeyCount = 5;
    const float FullGauge = 100;

    /// <summary>The cut-ins of the fighters' specials, by index. A fighter without one keeps its own special.</summary>
    public CASequence?[] spSeqs = [];

    /// <summary>The last gesture, as the fight would have got it.</summary>
    public string LastResult { get; private set; } = "";

    /// <summary>No action will come to take the touch marks off, so that is done here.</summary>
    public override void SetTouchResult(BtlTouchCtrl.TouchInfo? info)
    {
        if (info == null)
            return;
        LastResult = $"{info.type} {string.Join(' ', info.lst)}";
        foreach (var cc in GetCharactersByPosIds(info.lst))
            cc.Touch(false);
    }

    protected override void OnCreated()
    {
        s_inst = this;
        m_battleMain = m_funcObj.Get<BattleCtrl2_Main>()!;
    }

    protected override void OnStarted() => StartTask(FreezeFighters());

    protected override void OnUpdate()
    {
        m_touchCtrl.UpdateImpl();
        for (int i = 0; i < KeyCount; i++)
        {
            if (!Input.WasReleased(Key.Digit1 + i))
                continue;
            if (m_player.ElementAtOrDefault(i) is { } cc)
                cc.m_activeTime = cc.m_activeTime < FullGauge ? FullGauge : 0;
            return;
        }
    }

    protected override void OnLateUpdate() { }

    protected override void OnDestroyed() => s_inst = null;

    IEnumerator FreezeFighters()
    {
        yield return null;
        m_touchCtrl.On(true);
        foreach (var (i, cc) in m_player.Index())
        {
            cc.Enabled = false;
            cc.m_posIdStr = $"P{i + 1}";
            if (spSeqs.ElementAtOrDefault(i) is { } seq)
                GiveSpecial(cc, seq);
        }
        foreach (var (i, cc) in m_enemy.Index())
        {
            cc.Enabled = false;
            cc.m_posIdStr = $"W1E{i + 1}";
        }
    }

    static void GiveSpecial(CharCtrl2 cc, CASequence seq)
    {
        var special = cc.Owner.Add<MagicData>();
        special.seq = seq;
        // The cost is looked up by the id, and a flick for a special without a cost is refused.
        special.m_id = cc.GetSpecialMagic()?.m_id ?? "";
        cc.SetSpecialMagicForTest(special);
    }
}
