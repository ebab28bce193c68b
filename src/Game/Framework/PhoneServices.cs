namespace GlassTide;

// What the game asks phones for. The answers are the device's.

/// <summary>Which edition this is.</summary>
public static class GetNativeInfo
{
    public static string getAppVersionName() => Device.Version;
    public static string getAppVersionNameCode() => $"{Device.VersionCode}";
}

/// <summary>Under which token the makers may send messages to this device.</summary>
public static class PushReceiver
{
    public static string pushReceivedToken => Device.PushToken;
}

/// <summary>Tells an advertising partner of the few steps that he counts.</summary>
public static class AdTrackingSendEvent
{
    public static void senddata(string? event_name)
    {
        if (event_name == "tutorial")
            Device.TrackAdvert(15258);
        else if (event_name is "Player_level3" or "Player_level11")
            Device.TrackAdvert(66923);
    }
}

public static class ClipBoardManager
{
    public static void SetText(string str) => Device.Clipboard = str;
    public static string GetText() => Device.Clipboard;
}
