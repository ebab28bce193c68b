namespace GlassTide;

/// <summary>A card as lists and cells show it: picture, level, power and speed.</summary>
public partial class Card : Component
{
    [Required] public TextureWidget? m_base;

    /// <summary>It goes with the cell that it lies in.</summary>
    [NotAuthored] public bool m_isSelfDestroy;

    /// <summary>Before that, nothing can be put on it.</summary>
    public bool started { get; private set; }

    /// <summary>Names the picture of a card.</summary>
    public class ThumbTypeClass
    {
        public ThumbType m_thumbType;
        public string m_cardBaseName = "";

        public enum ThumbType { FULL, THUMBNAIL, TRIMMED, MID }

        public void MakeThumbTypeName(string id, PersonalityInfo.Rarity rare) => m_cardBaseName = m_thumbType switch
        {
            ThumbType.FULL => id + "_l",
            ThumbType.TRIMMED => id + "_s",
            ThumbType.MID => id + "_m",
            _ => "",
        };
    }

    /// <summary>Puts a card of that kind on it.</summary>
    public virtual void InitInfo2(string persona_id, int speed, int level, int power, int point, bool isUse) { }

    protected override void OnStarted() => started = true;
}
