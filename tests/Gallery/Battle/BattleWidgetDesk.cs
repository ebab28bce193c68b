/*
 * Shows, picks and hides a set of battle widgets with fixed sample data. Once Rehearsal is
 * prepared and a frame has passed, Show gives each widget its data and brings it in. Select picks
 * a magic, by message or through the special button, and Hide sends everything out again. Show can
 * be called anew after that, as it sets all data afresh.
 */
using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Drives the widgets of the battle script that no battle shows.</summary>
public sealed class BattleWidgetDesk : Component
{
    /// <summary>
    /// Picked must be one of the magics listed below, since Select looks it up together with that
    /// list.
    /// </summary>
    const string SampleCard = "ps_nagi04", Picked = "ps_nagi04_s";

    /// <summary>
    /// Two magics whose rates add up to 100, and a third entry with an empty name.
    /// </summary>
    static readonly Json Magics = Json.Parse("""
        { "card_icon": "yes", "magics": [{ "magic": "ps_nagi04_n", "act_rate": 62.1 }, { "magic": "ps_nagi04_s", "act_rate": 37.9 }, { "magic": "" }] }
        """)!;

    [Required] public ADVBtlMagicD magics = null!;
    [Required] public ADVBtlCard2 card2 = null!;
    [Required] public ADVBtlSMBtn specialButton = null!;
    [Required] public ADVBtlSMLabel specialName = null!;
    [Required] public ADVBtlExpResultV2 exp = null!;
    [Required] public ADVBtlTelopWinV2 telop = null!;

    protected override void OnStarted() => StartTask(Begin());

    IEnumerator Begin()
    {
        yield return Rehearsal.Prepare();
        yield return null;
        Show();
    }

    [Message]
    void Show()
    {
        magics.Init();
        magics.SetData(0, SampleCard, Magics);
        magics.Action(ADVBtlMagicD.ActID.In, 0, null);
        card2.SetData(SampleCard);
        card2.Action(ADVBtlCard2.ActID.In, null);
        specialName.SetData(0, new Json { ["name"] = "暁硝子" });
        specialName.Action(ADVBtlSMLabel.ActID.In, 0, null);
        specialButton.Init();
        specialButton.SetData(ADVBtlSMBtn.TypeID.Special);
        // Ties the button to the same method that the message calls, so both ways pick the same
        // magic.
        specialButton.clickFunc = Select;
        specialButton.Action(ADVBtlSMBtn.ActID.In, null);
        exp.SetValues("ナギ", 1500, 600);
        exp.DispMVP(true);
        exp.Disp(true);
        exp.StartCounter(1);
        telop.Disp(true);
    }

    [Message] void Select() => magics.Select(0, Magics, Picked, null);

    [Message]
    void Hide()
    {
        // Passes the card's Init along with the Out action, where the other widgets get null.
        magics.Action(ADVBtlMagicD.ActID.Out, 0, magics.card.Init);
        card2.Action(ADVBtlCard2.ActID.Out, null);
        specialName.Action(ADVBtlSMLabel.ActID.Out, 0, null);
        specialButton.Action(ADVBtlSMBtn.ActID.Out, null);
        exp.Disp(false);
        // The level-up part is put away by a call of its own, beside that for exp.
        exp.m_levelUp!.Disp(false);
        telop.Disp(false);
    }
}
