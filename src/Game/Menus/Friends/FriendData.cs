namespace GlassTide;

/// <summary>A player's profile. Whoever opens it says here whose.</summary>
public partial class FriendData : Component
{
    public const string Scene = "FriendData";

    public static int s_friendUID;
    public static DialogMode s_DialogMode;

    static FriendData() => World.ResetsStaticsOf(typeof(FriendData));

    public enum DialogMode { DM_FRIEND, DM_REQUEST }
}
