namespace GlassTide;

/// <summary>The team menu. Whoever opens it says here how.</summary>
public partial class Character_Top : Component
{
    public const string Scene = "Character_Top";

    public static Character_Top? s_inst;

    /// <summary>The scene that it goes back to.</summary>
    public static string s_returnSceneName = "";

    public static selectTabNo s_selectTabNo;
    public static CharacterTopMode s_CharacterTopMode;

    /// <summary>Dims the menu behind the sub medal panel.</summary>
    public TweenCtrl? m_stageMedalBlack;

    static Character_Top() => World.Resetting += static () => (s_returnSceneName, s_selectTabNo, s_CharacterTopMode) = ("", default, default);

    public enum selectTabNo { Main, Sub, Count }

    public enum CharacterTopMode { CTM_NONE, CTM_DECK, CTM_DEPOT }

    public void StageMedalBlackOff() => m_stageMedalBlack?.Play(TweenGroup.Out);
}
