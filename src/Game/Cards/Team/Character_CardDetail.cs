namespace GlassTide;

/// <summary>The card detail.</summary>
public partial class Character_CardDetail : Component
{
    /// <summary>Set while its tutorial must not be offered.</summary>
    public static bool s_DisableTutorial;

    public static CardDetailMode s_CardDetailMode;

    static Character_CardDetail() => World.ResetsStaticsOf(typeof(Character_CardDetail));

    public enum CardDetailMode { CM_LOAD }

    /// <summary>The card to show.</summary>
    public static partial class SelectIDInfo
    {
        /// <summary>The overlay, while it is loaded.</summary>
        public static Character_CardDetail? inst;

        public static string cname = "";
        public static property_window.propertyInfo ti;
    }

    /// <summary>Switches the mask that takes all taps.</summary>
    public virtual void mask(bool sw) { }

    /// <summary>Hides the card, ready for the trait window.</summary>
    public virtual void DispCardProperty() { }

    /// <summary>Opens the window of the trait; <paramref name="closeCB"/> runs when it has closed.</summary>
    public virtual void DispPropertyWithoutRelic(SceneObject? o, Action closeCB) => closeCB();
}
