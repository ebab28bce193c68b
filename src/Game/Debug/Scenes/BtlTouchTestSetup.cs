using System.Collections;

namespace GlassTide;

/// <summary>Gives the touch test its fighters, sounds and SP. It also keeps their overlays up to date, which frozen fighters do not.</summary>
public sealed class BtlTouchTestSetup : DebugSetup
{
    const int Hp = 100;

    [Required] public BtlTouchTest Test = null!;
    [Required] public Label Caption = null!;

    /// <summary>The formations, and the cards that stand in their slots.</summary>
    [Required] public SceneObject PlayerSlots = null!, EnemySlots = null!;

    [Required] public string[] Players = [], Enemies = [];

    protected override Component Tool => Test;

    protected override IEnumerator Fill()
    {
        Test.m_btlCamScr.Init(1);
        Test.m_mainCamRoot.Position = Test.m_btlCamScr.position;
        Test.m_mainCamRoot.Rotation = Test.m_btlCamScr.rotation;
        Test.m_mainCam.FieldOfView = Test.m_btlCamScr.fieldOfView;
        yield return LoadFightSounds();
        // Zip ends with the shorter list: five cards on three slots give three fighters.
        foreach (var (card, slot) in Players.Zip(PlayerSlots.Children))
        {
            // The unit must have joined m_player before the special loads, since the next line
            // takes the last one as this card's.
            yield return LoadFighter(card, slot, model => Test.m_player = [.. Test.m_player, MakeUnit(model, playerSide: true)]);
            yield return LoadSpecial(card, template => GiveSpecial(Test.m_player[^1], card, template));
        }
        foreach (var (card, slot) in Enemies.Zip(EnemySlots.Children))
            yield return LoadFighter(card, slot, model => Test.m_enemy = [.. Test.m_enemy, MakeUnit(model, playerSide: false)]);
        var fight = Test.m_funcObj.Get<BattleCtrl2_Main>()!;
        fight.SetSpGaugeForTutorial(fight.GetSpGaugeCountMax());
    }

    protected override void OnLateUpdate()
    {
        Caption.Text = Test.LastResult;
        foreach (var cc in Test.Fighters)
        {
            // MakeUnit sets m_ui before a unit joins its side, so it is not null here.
            cc.m_ui!.SetTime(cc._get_at_gauge_val());
            cc.UpdateCharaUI();
        }
    }

    static CharCtrl2 MakeUnit(SDModel model, bool playerSide)
    {
        var cc = model.Owner.Parent!.Add<CharCtrl2>();
        cc.Enabled = false;
        cc.m_playerSide = playerSide;
        cc.m_model = model;
        cc.m_hp = cc.m_hpmax = Hp;
        // Players start with a full gauge, enemies with an empty one.
        cc.m_activeTime = playerSide ? cc.m_activeTimeFull : 0;
        cc.m_element = model.m_pinfo!.m_element;
        cc.m_ui = BattleUI2.s_inst!.CreateCharaUI(playerSide, model.m_assetName);
        cc.m_ui.ResetHP(Hp, Hp);
        cc.m_ui.ResetTime(0, cc.m_atmax);
        cc.m_ui.SetElementIcon(cc.m_element);
        cc.m_ui.In();
        return cc;
    }

    void GiveSpecial(CharCtrl2 cc, string cardId, MagicData template)
    {
        var special = template.Owner.Copy(cc.Owner).Get<MagicData>()!;
        special.SetInfo(MagicInfo.Find(ParamWatcher.mst_persona_array[cardId]!.special_id)!);
        cc.SetSpecialMagicForTest(special);
        // The test pairs cut-ins with fighters by index: the third card's goes to spSeqs[2], for
        // m_player[2].
        Test.spSeqs = [.. Test.spSeqs, template.seq];
    }
}
