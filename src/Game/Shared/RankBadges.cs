using System.Numerics;

namespace GlassTide;

/// <summary>
/// What the badges of a player's rank share. The S classes are put together from the child sprites "sprite_1" to "sprite_4";
/// "fx" and "fx1" shine behind three and four parts of class SSS; the first label shows lower ranks.
/// </summary>
public abstract class RankBadge : Component
{
    const string PartName = "sprite";
    const int TripleS = 3;

    /// <summary>The sign comes first.</summary>
    static readonly Dictionary<string, List<string>> PartNames = new()
    {
        ["SSS+"] = ["s_plus", "sss_s", "sss_s", "sss_s"],
        ["SSS"] = ["sss_s", "sss_s", "sss_s"],
        ["SSS-"] = ["ssss_minus", "sss_s", "sss_s", "sss_s"],
        ["SS+"] = ["ss_plus", "ss_s", "ss_s"],
        ["SS"] = ["ss_s", "ss_s"],
        ["SS-"] = ["ss_minus", "ss_s", "ss_s"],
        ["S+"] = ["s_plus", "s_s"],
        ["S"] = ["s_s"],
        ["S-"] = ["s_minus", "s_s"],
    };

    /// <summary>The stone behind the rank; shown with it.</summary>
    public Sprite? Plate;

    /// <summary>The distance between the parts, which then stand centred and shrink to <see cref="PartsWidth"/>; 0 leaves them where they are.</summary>
    public float PartPitch, PartsWidth;

    [NotAuthored] public Sprite?[] m_sprites = [];
    [NotAuthored] public SceneObject? m_spritefx, m_spritefx1;
    [NotAuthored] public Label? m_text;

    /// <summary>0 below S, 1 for S, 2 for SS, 3 for SSS.</summary>
    public static int GetRankOverS(string ranktext)
    {
        char letter = ranktext.Contains('S') ? 'S' : 'Ｓ';
        return Enumerable.Range(1, TripleS).Count(length => ranktext.Contains(new string(letter, length)));
    }

    /// <summary>Null for all but the nine ranks of the S classes, which may be written in full-width letters.</summary>
    public static List<string>? GetRankSpriteNamesFromText(string? ranktext) =>
        ranktext == null ? null : PartNames.GetValueOrDefault(ranktext.Replace('Ｓ', 'S').Replace('＋', '+').Replace('－', '-'));

    /// <summary>Null if no rank begins at or below these points.</summary>
    public static string? GetRankText(int point) =>
        ParamWatcher.mst_lvup_urank_array?.Where(rank => rank.point > -1 && rank.point <= point).MaxBy(rank => rank.point)?.rank_name;

    protected override void OnCreated()
    {
        var parts = Owner.GetAllBelow<Sprite>(inactiveToo: true).FindAll(sprite => sprite.Owner.Name.Contains(PartName));
        m_sprites = new Sprite?[parts.Count];
        foreach (var part in parts)
            if (int.TryParse(part.Owner.Name.Split(PartName)[^1].Skip(1).ToArray(), System.Globalization.CultureInfo.InvariantCulture, out int number)
                && number >= 1 && number <= parts.Count)
                m_sprites[number - 1] = part;
        m_spritefx = SpriteNamed("fx")?.Owner;
        m_spritefx1 = SpriteNamed("fx1")?.Owner;
        m_text = Owner.GetBelow<Label>(inactiveToo: true);
    }

    protected Sprite? SpriteNamed(string name) => Owner.GetAllBelow<Sprite>(inactiveToo: true).Find(sprite => sprite.Owner.Name == name);

    /// <summary>Shows a rank of the S class <paramref name="rankClass"/>; below 1 no parts are shown.</summary>
    protected void Show(string rank, int rankClass, bool showsText)
    {
        var names = rankClass > 0 ? GetRankSpriteNamesFromText(rank) : [];
        for (int i = 0; i < m_sprites.Length; i++)
        {
            m_sprites[i]?.Owner.Active = names == null || i < names.Count;
            if (i < names?.Count)
                m_sprites[i]?.Picture = names[i];
        }
        if (names is { Count: > 0 } && PartPitch > 0)
            ArrangeParts(names.Count, hasSign: names.Count > rankClass);
        m_spritefx?.Active = rankClass == TripleS && names?.Count == 3;
        m_spritefx1?.Active = rankClass == TripleS && names?.Count == 4;
        m_text?.Text = rank;
        m_text?.Owner.Active = rankClass == 0 && showsText;
        Plate?.Enabled = rankClass != 0 || showsText;
    }

    /// <summary>The letters in a row, and the sign raised behind them.</summary>
    void ArrangeParts(int count, bool hasSign)
    {
        float scale = Math.Min(1, PartsWidth / (count * PartPitch));
        for (int i = 0; i < Math.Min(count, m_sprites.Length); i++)
        {
            if (m_sprites[i] is not { } part)
                continue;
            bool isSign = hasSign && i == 0;
            int place = isSign ? count - 1 : hasSign ? i - 1 : i;
            part.TakePictureSize();
            part.Owner.LocalScale = new Vector3(scale, scale, 1);
            part.Owner.LocalPosition = new Vector3(place - (count - 1) / 2f, isSign ? .3f : 0, 0) * PartPitch * scale;
        }
    }
}

/// <summary>A rank badge that follows the text of a label, which it hides.</summary>
public class playerrank_assets : RankBadge
{
    public Label? m_checkText;

    string? oldCheckText;

    /// <summary>Returns the S class.</summary>
    public virtual int SetRankFromText(string rs)
    {
        int rankClass = GetRankOverS(rs);
        Show(rs, rankClass, showsText: true);
        return rankClass;
    }

    /// <summary>Shows or hides all its pieces.</summary>
    public virtual void allOnFff(bool sw)
    {
        foreach (var part in m_sprites)
            part?.Owner.Active = sw;
        m_spritefx?.Active = sw;
        m_spritefx1?.Active = sw;
        m_text?.Owner.Active = sw;
        Plate?.Enabled = sw;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        oldCheckText = m_checkText?.Text;
        m_checkText?.Enabled = false;
        allOnFff(false);
    }

    protected override void OnUpdate()
    {
        if (!m_checkText || m_checkText.Text == oldCheckText)
            return;
        oldCheckText = m_checkText.Text;
        if (oldCheckText == "")
            allOnFff(false);
        else
            SetRankFromText(oldCheckText);
    }
}

/// <summary>The rank badge of all screens (template party/rank_badge). It also knows the ranks that have one sprite of their own.</summary>
public class playerrank_assets2 : playerrank_assets
{
    /// <summary>What stands for the S class of a rank with its own sprite.</summary>
    public const int OwnSprite = -1;

    /// <summary>The profile's decorations for ranks with their own sprite.</summary>
    public List<FriendDataObjectName> m_FriendDataObjectNames = [];

    [NotAuthored] public Sprite? m_spriteetc, m_spriteflash;

    /// <summary>The last rank that was shown with its own sprite.</summary>
    [NotAuthored] public string m_ranktext = "";

    [SceneRecord]
    public class FriendDataObjectName
    {
        public string text = "", name = "";
    }

    /// <summary>Shows the rank of <paramref name="n"/> rank points and returns its S class; 0, and nothing changed, if there is none.</summary>
    /// <param name="isUnderS">Shows a rank without any sprite as text.</param>
    public int SetRank(int n, bool isFlash, bool isUnderS)
    {
        if (GetRankText(n) is not { } rank)
            return 0;
        Owner.Active = true;
        return SetRankFromText(rank, isFlash, isUnderS);
    }

    public override int SetRankFromText(string rs) => SetRankFromText(rs, isFlash: false, isUnderS: true);

    public int SetRankFromText(string rs, bool isFlash, bool isUnderS)
    {
        string picture = "playerrank_" + rs.ToLowerInvariant();
        bool hasOwnSprite = m_spriteetc && Sprites.Has(picture);
        int rankClass = hasOwnSprite || !m_spriteetc ? OwnSprite : GetRankOverS(rs);
        Show(rs, rankClass, isUnderS);
        m_spriteetc?.Owner.Active = hasOwnSprite;
        m_spriteflash?.Owner.Active = rankClass == OwnSprite && isFlash;
        if (rankClass == OwnSprite)
            m_spritefx1?.Active = true;
        if (hasOwnSprite)
        {
            m_ranktext = rs;
            m_spriteetc!.Picture = picture;
            m_spriteetc.TakePictureSize();
        }
        return rankClass;
    }

    public override void allOnFff(bool sw)
    {
        base.allOnFff(sw);
        m_spriteetc?.Owner.Active = sw;
        m_spriteflash?.Owner.Active = sw;
    }

    protected override void OnCreated()
    {
        m_spriteetc = SpriteNamed("etc");
        m_spriteflash = SpriteNamed("flash");
        base.OnCreated();
    }
}

/// <summary>A plainer rank badge, inactive until it is given a rank. Free for new scenes.</summary>
public class playerrank_root : RankBadge
{
    public int SetRank(int n, bool isUnderS)
    {
        if (GetRankText(n) is not { } rank)
            return 0;
        Owner.Active = true;
        return SetRankFromText(rank, isUnderS);
    }

    public int SetRankFromText(string rs, bool isUnderS)
    {
        int rankClass = GetRankOverS(rs);
        Show(rs, rankClass, isUnderS);
        return rankClass;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Owner.Active = false;
    }
}
