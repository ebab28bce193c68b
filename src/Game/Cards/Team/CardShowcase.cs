using System.Collections;
using static GlassTide.Card.ThumbTypeClass;

namespace GlassTide;

/// <summary>
/// A large card with its level and credits, which a tap zooms to show its name and its voice line. The card detail and the sub-card
/// editor share it; the style card_showcase_kit wires it to the templates team/showcase and team/level.
/// </summary>
public abstract class CardShowcase : Component
{
    /// <summary>The tween groups of <see cref="m_CardPanel"/>.</summary>
    const int ZoomIn = 1, ZoomOut = 2, Enter = 5;

    const string VoiceFolder = "sounds/card_voice/";

    [Required] public Card m_Card = null!;
    [Required] public TweenCtrl2 m_CardPanel = null!;
    [Required] public Label m_CardName = null!, m_CardVoiceText = null!;

    /// <summary>The panel of the voice line; the button lies in it.</summary>
    [Required] public SceneObject m_CardVoiceTextBase = null!;

    [Required] public Label m_cardLv = null!, m_cardLvMax = null!;
    [Required] public Gauge m_exp_bar = null!;
    [Required] public SceneObject m_creditsRoot = null!;
    [Required] public Label m_creditsN = null!, m_creditsZ = null!;

    /// <summary>The backgrounds, by <see cref="PersonalityInfo.Element"/>.</summary>
    [Required] public SceneObject[] Glasses = [];

    /// <summary>The cameras of the figures beside the card. They are off while it is zoomed.</summary>
    [NotAuthored] public Camera[] FigureCameras = [];

    PersonalityInfo? shown;
    string? m_voicePlayId;

    public bool isTweeningCard { get; private set; }

    public bool IsZoomed { get; private set; }

    /// <summary>Shows all of a card that needs no loading, and lets the panels rise. Null shows an empty frame.</summary>
    public void Present(PersonalityInfo? card)
    {
        shown = card;
        IsZoomed = false;
        isTweeningCard = false;
        foreach (var (element, glass) in Glasses.Index())
            glass.Active = element == (int)(card?.m_element ?? PersonalityInfo.Element.None);
        m_CardName.Text = card?.m_name ?? "";
        m_CardVoiceTextBase.Active = !string.IsNullOrEmpty(card?.m_voiceFile);
        m_CardVoiceText.Text = CardFacts.Lines(card?.m_voiceText);
        m_creditsRoot.Active = !string.IsNullOrEmpty(card?.m_credits);
        m_creditsN.Text = CardFacts.CreditLines(card?.m_credits);
        m_creditsZ.Text = m_creditsN.Text;
        m_CardPanel.GetCtrls();
        m_CardPanel.Play(Enter);
    }

    public void ShowLevel(int level, int maxLevel, Colour maxColour, float progress)
    {
        m_cardLv.Text = $"{level}";
        m_cardLvMax.Text = $"{maxLevel}";
        m_cardLvMax.Colour = maxColour;
        Raise(m_exp_bar, progress);
    }

    /// <summary>A coroutine that loads a card's art into a widget, with its loading sign meanwhile.</summary>
    public static IEnumerator LoadArt(Card widget, string id, int speed, int level, int power, ThumbType type)
    {
        while (!widget.started)
            yield return null;
        widget.m_loadingRoot?.Active = true;
        yield return widget.InitSync2(id, speed, level, power, Card.NoPoint, type);
        widget.m_loadingRoot?.Active = false;
    }

    /// <summary>Zooms in, or out again.</summary>
    public void ToggleZoom() => StartTask(Zoom());

    /// <summary>Runs a control's action; while the card is zoomed, every control only zooms out.</summary>
    public void ActOrZoomOut(Action action)
    {
        if (IsZoomed)
            ToggleZoom();
        else
            action();
    }

    public void PlayVoice()
    {
        StopVoice();
        if (!string.IsNullOrEmpty(shown?.m_voiceFile))
            m_voicePlayId = VOXEMan.PlayStreamDirect(VoiceFolder + shown.m_voiceFile, VOXEMan.soundType.VOICE);
    }

    /// <summary>Lets a gauge fill from empty.</summary>
    protected static void Raise(Gauge gauge, float fill)
    {
        gauge.Jump(0);
        gauge.Value = fill;
    }

    IEnumerator Zoom()
    {
        isTweeningCard = true;
        StopVoice();
        Array.ForEach(FigureCameras, camera => camera.Enabled = false);
        m_CardPanel.Play(IsZoomed ? ZoomOut : ZoomIn);
        while (m_CardPanel.IsExec(isCheckActive: true))
            yield return null;
        IsZoomed = !IsZoomed;
        Array.ForEach(FigureCameras, camera => camera.Enabled = !IsZoomed);
        isTweeningCard = false;
    }

    void StopVoice()
    {
        if (m_voicePlayId != null)
            VOXEMan.Stop(m_voicePlayId);
        m_voicePlayId = null;
    }
}
