/*
 * Fills the battle HUD with made-up values so that its parts can be seen and tried. Build copies a
 * template, and HudRehearsal does the work: when started it sets the normal mode and the gauges,
 * waits for the sound set, then makes six overlays that each show other icons. After that the
 * message methods change the HUD on request, and SetMode serves both the start and those requests.
 */
using System.Collections;
using System.Numerics;
using static GlassTide.CharaInfo;

namespace GlassTide.Gallery;

/// <summary>The battle HUD without a battle: overlays with every kind of icon, and buttons for the modes, captions and relay dialogs.</summary>
sealed class BattleHud : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_battle_hud")!.Copy();
}

sealed class HudRehearsal : Component
{
    [Required] public BattleUI2 Hud = null!;

    /// <summary>
    /// The relay windows now open, kept so that the next call can destroy them.
    /// </summary>
    readonly List<SceneObject> relayWindows = [];

    protected override void OnStarted() => StartTask(Fill());

    IEnumerator Fill()
    {
        SetMode(BattleUserPanel2.Mode.Normal);
        Hud.m_userPanel.InitSion(1280);
        foreach (bool playerSide in new[] { true, false })
        {
            Hud.ResetSpGauge(playerSide, 240, 300, Hud.GetNewSpIndex());
            Hud.ResetAssistSpGauge(playerSide, 130, 300, Hud.GetNewAssistSpIndex());
        }
        // Waits here until the sounds have come and been entered; the overlays are made only
        // afterwards.
        yield return AssetBundleMan.Download<SceneObject>(BattleCtrl2.SoundSetBundle, sounds => sounds!.Copy(Owner).Get<SoundZMBTypeSet>()!.Entry(null));
        Hud.SetPauseButtonEnable(true);
        // The list is needed: without it each index below would run AddOverlay again and make new
        // overlays.
        var overlays = Enumerable.Range(0, 6).Select(AddOverlay).ToList();
        overlays[0].InitEnemySpFx();
        overlays[0].ShowEnemySpFx(true);
        overlays[0].SetStatusIcon(Status.DefenseDown);
        overlays[1].SetRaidBossMode(true);
        overlays[1].SetVitalStatusIcon(-1, false);
        overlays[2].SetNoSpIcon(true, false);
        overlays[2].SetStatusIcon(Status.Sleep);
        overlays[3].SetMentalIcon(Status.MentalUpOffense);
        overlays[3].InitAssistGauge([true, false]);
        overlays[3].FullAssistGauge();
        overlays[4].m_at.ShowEffect(true);
        overlays[5].SetAntiDamageStatusIcon(Status.Reflect, true);
        overlays[5].SetAntiStatusIcon(Status.AntiDebuff);
        overlays[5].SetReraiseIcon(true);
        overlays[5].SetStatusIcon(Status.OffenseUp);
        overlays[5].SetVitalStatusIcon(1, true);
    }

    CharaUIBase2 AddOverlay(int number)
    {
        // Numbers 0 to 2 are made with false and 3 to 5 with true, three of each kind.
        var overlay = Hud.CreateCharaUI(number >= 3, $"{number}");
        // Spreads the six evenly about the middle, from -450 to 450 in steps of 180.
        overlay.Owner.LocalPosition = new Vector3(number * 180 - 450, 70, 0);
        overlay.SetElementIcon((PersonalityInfo.Element)number);
        // Each overlay shows another fill: HP falls from 100 to 25 in steps of 15, while time
        // rises from 20 to 100 in steps of 16.
        overlay.ResetHP(100 - number * 15, 100);
        overlay.ResetTime(20 + number * 16, 100);
        overlay.In();
        return overlay;
    }

    [Message]
    void SetMode(BattleUserPanel2.Mode mode)
    {
        // Every mode gets the same full set of values, so switching needs no data of its own. Only
        // PVP also needs the two names.
        Hud.InitUserPanel(new() { m_mode = mode, m_cp = 1, m_present = 2, m_timelimit = 168.35f, m_explore = 12, m_raidHP = 31234, m_raidMaxHP = 50000 });
        Hud.SetRaidEnemyName("雨を呼ぶ大傘");
        if (mode == BattleUserPanel2.Mode.PVP)
            Hud.SetUsername("しおかぜ", "灯守");
    }

    [Message] void ShowFinish(int type) => Hud.StartQuestFinishTelop(type);

    [Message] void BreakRaidBoss() => Hud.VanishRaidHP();

    [Message]
    void ShowRelay()
    {
        // Clears the windows of the last call first, or repeated calls would pile them up.
        relayWindows.ForEach(window => window.Destroy());
        relayWindows.Clear();
        Hud.StartWaveTelop(2, 3, 5);
        relayWindows.Add(Hud.BattleRelayStageOpen([new() { name = "しずかな浅瀬", bp = 5 }, new() { name = "霧の桟橋", bp = 8 }, new() { name = "大傘のねぐら", bp = 12 }]));
        relayWindows.Add(Hud.BattleRelayDialogOpen(0, 30, 100, BattleRelayDlg.OpenMode.OpenIn, 0)!);
    }
}
