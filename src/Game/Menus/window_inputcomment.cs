namespace GlassTide;

/// <summary>The dialog in which the player answers a topic. Whoever opens it says here what it shows and sends.</summary>
public partial class window_inputcomment : Component
{
    public static string titleStr = "", captionStr = "", text1Str = "", text2Str = "";
    public static int requireCP;

    static window_inputcomment() => World.Resetting += static () => (titleStr, captionStr, text1Str, text2Str, requireCP) = ("", "", "", "", 0);
}
