using System.Collections;
using static GlassTide.Card.ThumbTypeClass;

namespace GlassTide;

public partial class Card
{
    public readonly ThumbTypeClass m_thumbTypeClass = new();

    /// <summary>Drops the art when the widget is destroyed. Callers who show a cached texture clear it.</summary>
    [NotAuthored] public bool m_isSelfDestroy = true;

    [NotAuthored] public bool m_isDestroyTexture = true;

    /// <summary>The second art, and the first while the second is shown. The widget holds a reference to each.</summary>
    Texture? m_baseSubTexture, m_baseTexturePush;

    /// <summary>Counts the loads of the art: a slow one must not overwrite the art of a later card.</summary>
    int artRequest;

    int wingsRequest;

    public Texture? baseSubTexture => m_baseSubTexture;

    /// <summary>Names the art of a card.</summary>
    public class ThumbTypeClass
    {
        public ThumbType m_thumbType;
        public string m_cardBaseName = "";

        public enum ThumbType { FULL, THUMBNAIL, TRIMMED, MID }

        /// <summary>The name of the asset and of its bundle; empty for <see cref="ThumbType.THUMBNAIL"/>.</summary>
        public static string NameOf(string id, ThumbType type) => type switch
        {
            ThumbType.FULL => id + "_l",
            ThumbType.TRIMMED => id + "_s",
            ThumbType.MID => id + "_m",
            _ => "",
        };

        /// <summary>The picture that lies over the frame of an LR card.</summary>
        public static string WingsOf(string id) => id + "_w";

        public void MakeThumbTypeName(string id, PersonalityInfo.Rarity rare) => m_cardBaseName = NameOf(id, m_thumbType);
    }

    /// <summary>The name of a card's art; empty for an unknown card.</summary>
    public static string GetTexName(Json? pljsonObj, string persona_id, ThumbType _thumbType) =>
        PersonalityInfo.Find(persona_id) is { } card ? NameOf(card.m_cardImageName, _thumbType) : "";

    /// <summary>Shows the values at once and the art when it has come.</summary>
    public void Init2(string persona_id, int speed, int level, int power, int point, ThumbType _thumbType) =>
        Show(PersonalityInfo.Find(persona_id), persona_id, speed, level, power, point, _thumbType);

    public void Init(string? PersonalityJsonText, string persona_id, int speed, int level, int power, int point, ThumbType _thumbType) =>
        Show(PersonalityInfo.Find(PersonalityJsonText, persona_id), persona_id, speed, level, power, point, _thumbType);

    public void InitNoTex(string? PersonalityJsonText, string persona_id, int speed, int level, int power, int point, ThumbType _thumbType)
    {
        m_thumbTypeClass.m_thumbType = _thumbType;
        var card = PersonalityInfo.Find(PersonalityJsonText, persona_id);
        m_rarity = card?.m_rarity ?? m_rarity;
        InitInfo3(card, persona_id, speed, level, power, point, false);
    }

    /// <summary>A task that loads the art and then shows the values.</summary>
    public IEnumerator InitSync2(string persona_id, int speed, int level, int power, int point, ThumbType _thumbType) =>
        InitSync3(PersonalityInfo.Find(persona_id), persona_id, speed, level, power, point, _thumbType);

    public IEnumerator InitSync(string? PersonalityJsonText, string persona_id, int speed, int level, int power, int point, ThumbType _thumbType) =>
        InitSync3(PersonalityInfo.Find(PersonalityJsonText, persona_id), persona_id, speed, level, power, point, _thumbType);

    public IEnumerator InitSync3(PersonalityInfo? pi, string persona_id, int speed, int level, int power, int point, ThumbType _thumbType)
    {
        m_thumbTypeClass.m_thumbType = _thumbType;
        if (pi != null)
        {
            yield return _TextureDownload(pi.m_cardImageName, pi.m_rarity);
            yield return ShowWings(_thumbType == ThumbType.FULL ? pi : null);
        }
        InitInfo3(pi, persona_id, speed, level, power, point, false);
        yield return null;
    }

    /// <summary>A task that loads the second art, which <see cref="SetToSub"/> shows.</summary>
    public IEnumerator InitSyncSub(string? PersonalityJsonText, string persona_id, ThumbType _thumbType)
    {
        m_thumbTypeClass.m_thumbType = _thumbType;
        if (PersonalityInfo.Find(PersonalityJsonText, persona_id) is { } card)
            yield return _TextureSubDownload(card.m_cardImageName, card.m_rarity);
        m_mst_persona_id = persona_id;
        yield return null;
    }

    /// <summary>Shows art that the caller has loaded.</summary>
    public void SetTex(Texture? tex)
    {
        m_base.Texture = tex;
        m_base.Enabled = true;
    }

    public void SetToSub()
    {
        Keep(ref m_baseTexturePush, m_base.Texture);
        m_base.Texture = m_baseSubTexture;
    }

    public void ResetToSub() => m_base.Texture = m_baseTexturePush;

    /// <summary>A task that lets the wings of an LR card burst its frame. Those of the card before are gone at once.</summary>
    public IEnumerator ShowWings(PersonalityInfo? card)
    {
        HideWings();
        int request = wingsRequest;
        if (m_wings == null || card == null || card.m_rarity != PersonalityInfo.Rarity.LR)
            yield break;
        yield return AssetBundleMan.Download<Texture>(ThumbTypeClass.WingsOf(card.m_cardImageName), wings =>
        {
            if (m_wings && request == wingsRequest)
                m_wings.Texture = wings;
            wings?.Release();
        });
    }

    public void HideWings()
    {
        wingsRequest++;
        m_wings?.Texture = null;
    }

    public void destroyTexture()
    {
        Keep(ref m_baseSubTexture, null);
        HideWings();
        if (!m_base)
            return;
        m_base.Enabled = false;
        m_base.Texture = null;
    }

    void Show(PersonalityInfo? card, string id, int speed, int level, int power, int point, ThumbType type)
    {
        m_thumbTypeClass.m_thumbType = type;
        if (card == null)
            return;
        StartTask(_TextureDownload(card.m_cardImageName, card.m_rarity));
        StartTask(ShowWings(type == ThumbType.FULL ? card : null));
        InitInfo3(card, id, speed, level, power, point, false);
    }

    IEnumerator _TextureDownload(string id, PersonalityInfo.Rarity rare)
    {
        int request = ++artRequest;
        return LoadArt(id, rare, art =>
        {
            if (request == artRequest)
                SetTex(art);
        });
    }

    IEnumerator _TextureSubDownload(string id, PersonalityInfo.Rarity rare) => LoadArt(id, rare, art => Keep(ref m_baseSubTexture, art));

    IEnumerator LoadArt(string id, PersonalityInfo.Rarity rare, Action<Texture?> take)
    {
        m_thumbTypeClass.MakeThumbTypeName(id, rare);
        m_rarity = rare;
        return AssetBundleMan.Download<Texture>(m_thumbTypeClass.m_cardBaseName, art =>
        {
            if (this)
                take(art);
            art?.Release();
        });
    }

    void DropSpareArt()
    {
        Keep(ref m_baseSubTexture, null);
        Keep(ref m_baseTexturePush, null);
    }

    static void Keep(ref Texture? place, Texture? art)
    {
        var old = place;
        place = art is { IsFreed: false } ? art.Hold() : null;
        old?.Release();
    }
}
