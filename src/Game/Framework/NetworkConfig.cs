namespace GlassTide;

/// <summary>
/// Addresses, codes, versions and folders of the game service. What differs from one installation to the next is a setting; without
/// any, the game answers itself.
/// <list type="bullet">
/// <item>NetworkConfig.cs: servers and versions</item>
/// <item>NetworkConfig.Folders.cs: where the game's files lie</item>
/// <item>NetworkConfig.Pages.cs: addresses of pages, local ones and the publisher's</item>
/// </list>
/// </summary>
public partial class NetworkConfig : Component
{
    const uint AssetVersion = 7;

    static bool m_InReview;
    static string m_AppVersion = "0.0.0", m_APIHost = "", m_ORVAHost = "", m_GameID = "", m_SAHost = "";

    static NetworkConfig() => World.ResetsStaticsOf(typeof(NetworkConfig));

    /// <summary>The makers look at an edition that is not yet out, on a server of their own.</summary>
    public static bool InReview => m_InReview;

    /// <summary>Tells a game server which program asks, and goes into the key of the account snapshot.</summary>
    public static string AppCode => Settings.GetString("APPCODE");

    internal static string SaveSalt => Settings.GetString("SAVESALT", "mixの値は常に9桁より下");

    public static string AppVersion => m_AppVersion;
    public static string APIHost => m_APIHost;
    public static string APIVersion => "210";
    public static string ORVAHost => m_ORVAHost;
    public static int device_type => Device.Kind;

    public static uint SAVersion => AssetVersion;

    /// <summary>Where bundles are fetched from that the program did not bring along.</summary>
    public static string SAURL => $"{m_SAHost}/assets/{AssetVersion}/win/";

    /// <summary>Without an asset server, what the program did not bring along does not exist.</summary>
    public static bool HasAssetServer => m_SAHost.Length > 0;

    public static void init()
    {
        m_AppVersion = GetNativeInfo.getAppVersionName();
        m_GameID = "32";
        m_ORVAHost = Settings.GetString("ORVAHOST");
        m_APIHost = Settings.GetString("APIHOST");
        m_SAHost = Settings.GetString("SAHOST");
    }

    /// <summary>Moves to the makers' server until the program ends. Its asset server has the same name, with a cache before the game's domain.</summary>
    public static void OverwriteServer(string new_server)
    {
        if (!new_server.StartsWith("http://", StringComparison.Ordinal) && !new_server.StartsWith("https://", StringComparison.Ordinal))
            new_server = "https://" + new_server;
        string domain = Settings.GetString("GAMEDOMAIN");
        m_InReview = true;
        m_GameID = "32";
        m_APIHost = new_server;
        m_SAHost = new_server.Replace("https://", "http://").Replace("-s.", ".");
        if (domain.Length > 0)
            m_SAHost = m_SAHost.Replace("." + domain, ".cache." + domain);
    }

    protected override void OnCreated() => init();
}
