using System.Numerics;

namespace GlassTide;

// The status panels below the characters, their effects, and the bar of buttons.
public partial class CommuSelCtrl3
{
    /// <summary>The panels for a list of one, two and three characters.</summary>
    [Required] public CommuSel_CS[] charStat0 = [], charStat1 = [], charStat2 = [];

    /// <summary>Group 0 shows the bar of buttons, group 3 hides it.</summary>
    [Required] public TweenCtrl twcBtnRoot = null!;

    bool btnActive = true;

    CommuSel_CS[] Layout => PanelEntries.Count switch { 1 => charStat0, 2 => charStat1, 3 => charStat2, _ => [] };

    /// <summary>The entries whose character is on stage, each with its panel. An absent one keeps its place in the layout.</summary>
    List<(Json Entry, CommuSel_CS Panel)> Panels => [.. PanelEntries.Zip(Layout).Where(pair => IsPresent(pair.First))];

    public override void DispInfo(bool fl) => Panels.ForEach(pair => pair.Panel.Disp(fl));

    public override void DispBtn(bool fl)
    {
        if (fl != btnActive)
            twcBtnRoot.Play(fl ? TweenGroup.Rest : TweenGroup.Out);
        btnActive = fl;
    }

    public override void SetInfoPos(int num, Vector3 v) => Layout.ElementAtOrDefault(num)?.mstPos?.LocalPosition = v;

    /// <summary>A tap on a status panel picks its character.</summary>
    [Message]
    public void CBBtnCS(SceneObject go)
    {
        if (ADVCmds.touchIgnore)
            return;
        foreach (var (entry, panel) in Panels)
            if (panel.Owner == go.Parent)
                adv.Rcv_SelCharaTouch(CharaOf(entry));
    }

    /// <summary>Stops the page, and removes the listed characters with their panels, effects and presents' icons.</summary>
    public void DestCommunities()
    {
        CancelPage();
        ClearEffects();
        foreach (var (entry, panel) in Panels)
        {
            ADVCmds.DelChar(CharaOf(entry));
            panel.Disp(false);
        }
        btnCallTex.Texture = null;
        ReleaseIcons();
    }

    /// <summary>Marks the hosts while a chance time runs.</summary>
    public void SetFx_mE() => PlaceEffects();

    static bool IsPresent(Json entry) => CharaOf(entry) != "" && (mode != Mode.Event || entry.GetBool("exist"));

    void PlaceEffects()
    {
        ClearEffects();
        foreach (var (entry, panel) in Panels)
            if (dicFx.TryGetValue(EffectKeyOf(entry), out var template))
                Telop.Play(template, panel.fxPos!);
    }

    string EffectKeyOf(Json entry) => mode switch
    {
        Mode.Training => entry.GetText(ServiceKey),
        Mode.Event => inChanceTime ? ChanceTimeEffect : "",
        _ => GetCommuTypeStr(RecordOf(CharaOf(entry))),
    };

    void ClearEffects()
    {
        foreach (var (_, panel) in Panels)
            panel.fxPos?.Children.ToList().ForEach(effect => effect.Destroy());
    }
}
