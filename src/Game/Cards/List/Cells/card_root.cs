/*
 * Fetches a card's trimmed art into a texture widget, driven and reported through flags. OnUpdate
 * consumes m_isLoadRequest and, if no download is running, starts the coroutine that looks up
 * m_pInfo.cname, fills m_base and sets m_isLoadDone. A request raised during a download is cleared
 * without starting a second one, so destroyRequest has to come first when the cell changes its
 * card.
 */
using System.Collections;
using static GlassTide.Card.ThumbTypeClass;

namespace GlassTide;

/// <summary>A card cell that loads its own small art: name the card in <see cref="m_pInfo"/>, then set <see cref="m_isLoadRequest"/>.</summary>
public class card_root : TouchRelay
{
    public TextureWidget? m_base;
    public SceneObject? m_loadingRoot;
    public Sprite? m_loading;

    /// <summary>Shown for a card that has a voice.</summary>
    public Sprite? m_voice;

    public readonly TeamInfo.chararootInfo m_pInfo = new();

    [NotAuthored] public int m_dataIndex;
    [NotAuthored] public bool m_isHold, m_isLoadDone, m_isLoading, m_isLoadRequest;

    public void destroyTexture()
    {
        m_base?.Enabled = false;
        m_base?.Texture = null;
    }

    public void destroyRequest()
    {
        // The stopped coroutine can't reach its last lines, so m_isLoading is cleared here; left
        // set, it would keep OnUpdate from starting another download.
        StopTasks();
        destroyTexture();
        m_isLoadDone = false;
        m_isLoading = false;
    }

    public void loadingProg(bool sw)
    {
        m_loadingRoot?.Active = sw;
        m_loading?.Enabled = sw;
    }

    protected override void OnStarted()
    {
        m_loadingRoot?.Active = true;
        m_voice?.Enabled = false;
    }

    protected override void OnUpdate()
    {
        if (!m_isLoadRequest)
            return;
        m_isLoadRequest = false;
        m_isLoadDone = false;
        if (!m_isLoading && m_base)
            StartTask(_TextureDownload(m_base));
    }

    IEnumerator _TextureDownload(TextureWidget widget)
    {
        m_isLoading = true;
        var card = PersonalityInfo.Find(m_pInfo.cname);
        yield return AssetBundleMan.Download<Texture>(card == null ? "" : NameOf(card.m_cardImageName, ThumbType.TRIMMED), art =>
        {
            widget.Texture = art;
            art?.Release();
        });
        widget.Enabled = true;
        // An unknown card has no voice file either, so its mark stays hidden.
        m_voice?.Enabled = !string.IsNullOrEmpty(card?.m_voiceFile);
        m_isLoadDone = true;
        m_isLoading = false;
    }
}
