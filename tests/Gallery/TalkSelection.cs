/*
 * Runs the talk selection in each of its four modes with made-up people. Begin prepares the data,
 * fills in the first mode with List and hands Ask to adv.Init; Ask starts the script of the
 * current mode and shows the options once that is through. Open and Back both go through Restart,
 * which clears the screen and asks again. The shared state is mode, jobj and people, so List has
 * to run before Ask whenever the mode changes.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>The page of the talk selection in its four modes, under a sample of the screen.</summary>
sealed class TalkSelection : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_talk_selection")!.Copy();
}

/// <summary>Just enough of a screen: a list for each mode, a plate for each person, and a way back from the choice.</summary>
sealed class SampleSelection : CommuSelCtrl3
{
    [Required] public ADVComuSel adv = null!;
    [Required] public SceneObject options = null!;
    public TweenCtrl2[] plates = [];

    string[] people = [];
    bool isAnnounced;

    public override void DispInfo(bool fl)
    {
        // Zip stops at the shorter side: Event has two people, so a third plate is left alone, and
        // Comment has none, so no plate moves.
        foreach (var (plate, cid) in plates.Zip(mode == Mode.Comment ? [] : people))
        {
            plate.Owner.GetBelow<Label>()!.Text = ParamWatcher.GetShortName(cid);
            plate.Play(fl ? 1 : 3);
        }
    }

    public override void SetInfoPos(int num, Vector3 v) => plates[num].Owner.LocalPosition = v;

    public override void ReqDispChanceTime(Action act)
    {
        // The announcement plays once per call of List, which clears the flag. Back therefore
        // skips it, while Open shows it again even for the same mode.
        if (isAnnounced)
            act();
        else
            StartTask(adv.DispChanceTime(act));
        isAnnounced = true;
    }

    protected override void OnStarted() => StartTask(Begin());

    protected override void OnDestroyed() => GuideWin.DestWinChara(true);

    /// <summary>
    /// A number beyond the people, such as 2 in Event mode, passes the empty fallback instead of
    /// throwing.
    /// </summary>
    [Message] void Pick(int num) => adv.Rcv_SelCharaTouch(people.ElementAtOrDefault(num) ?? "");

    [Message] void Back() => StartTask(Restart(() => { }));

    [Message]
    void Open(string kind) => StartTask(Restart(() =>
    {
        ADVCmds.DelCharAll();
        List(Enum.Parse<Mode>(kind));
    }));

    IEnumerator Begin()
    {
        yield return Rehearsal.Prepare();
        ParamWatcher.settings["chancetime_bonus"] = 150;
        List(Mode.Commu);
        adv.Init(Ask);
    }

    IEnumerator Restart(Action inTheDark)
    {
        // Requests that come before the selection is ready are dropped, not queued.
        if (!adv.isInitOk)
            yield break;
        // Running commands are cancelled before anything is reset, so that they do not go on
        // working on the screen being cleared.
        ADVCore.CancelCmdAll();
        adv.fadeCtrl!.Play(2, .2f);
        adv.guideWinTwCtrl!.Init();
        adv.guideWinIconTwCtrl!.Init();
        yield return Wait.Seconds(.3);
        options.Active = false;
        Array.ForEach(plates, plate => plate.Reset());
        // The caller's change comes after the pause and before Ask, because Ask picks its script
        // by the mode set here.
        inTheDark();
        Ask();
    }

    void List(Mode kind)
    {
        (mode, isAnnounced) = (kind, false);
        people = kind switch { Mode.Training => ["toma", "gen", "riku"], Mode.Event => ["kanon", "iori"], _ => ["nagi", "imoto", "toma"] };
        var records = Json.Array(people.Select(cid => new Json { ["mst_chara_id"] = cid, ["exist"] = true }));
        // The shape differs by mode: Training and Event wrap each person in a record, Commu lists
        // bare ids beside an area, and Comment carries a topic and nobody.
        jobj = kind switch
        {
            Mode.Training => new Json { ["trainers"] = records },
            Mode.Event => new Json { ["communities"] = records },
            Mode.Comment => new Json { ["topic"] = new Json { ["title"] = "今朝の朝ごはんは？", ["mst_community_area_id"] = "area_cafe" } },
            _ => new Json { ["communities"] = Json.Array(people.Select(cid => (Json)cid)), ["mst_community_area_id"] = "area_pier" },
        };
    }

    void Ask()
    {
        Action<Action> start = mode switch
        {
            Mode.Training => adv.StartScript_mT,
            Mode.Comment => adv.StartScript_mC,
            Mode.Event => act => adv.StartScript_mE(0, act),
            _ => adv.StartScript,
        };
        // The callback reads sel_chara only when the script is over, so the label names the choice
        // just made.
        start(() =>
        {
            options.Active = true;
            options.GetBelow<Label>()!.Text = $"{ParamWatcher.GetShortName(sel_chara)}をえらびました";
        });
    }
}
