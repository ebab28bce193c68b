using System.Security.Cryptography;
using System.Text;

namespace GlassTide;

public partial class NetworkConfig
{
    /// <summary>The local page behind a button of that name.</summary>
    public static string WebPageURL(string? target) => target switch
    {
        "info" or "head_news" => WebURL + "news.html",
        "head_help" => WebURL + "help.html",
        "head_terms" => WebURL + "terms.html",
        "head_titleterms" => WebURL + "titleterms.html",
        "head_credit" => WebURL + "credit.html",
        "head_commerciallaw" => WebURL + "trade_google.html",
        _ => "top.html",
    };

    /// <summary>The desktop edition is in no store.</summary>
    public static string AppStoreURL => "";

    /// <summary>Scheme and host under which scripts address pictures. They are read from the game's own files: nobody is asked there.</summary>
    public static string WebHost => Settings.GetString("WEBHOST", "https://glasstide.example").TrimEnd('/');

    public static string ORVABridgeURL => Settings.GetString("ORVABRIDGE");
    public static string ORVARegistURL => AccountPage("reg");
    public static string ORVAContinueURL => AccountPage("update");
    public static string ORVARepayInfoURL => Settings.GetString("ORVAREPAYINFO");
    public static string ORVARepayURL => $"{SupportForm("ORVAREPAY", "tagname", "SALT1")}&type={device_type}";
    public static string ORVAInquiryURL => SupportForm("ORVAINQUIRY", "tagName", "SALT2");
    public static string TwitterURL => Settings.GetString("TWITTER");

    /// <summary>Lets the support form's server see that the tag name was not typed by hand.</summary>
    public static string GetHash(string tagname, string salt) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(salt + tagname)));

    static string AccountPage(string kind) =>
        $"{m_ORVAHost}/ntv/{m_GameID}/{kind}/top?UUID={Uri.EscapeDataString(UIID.create() ?? "")}&type={device_type}";

    /// <param name="form">The setting with the form's address and its fixed parameters.</param>
    static string SupportForm(string form, string field, string salt)
    {
        string tag = Settings.GetString("TAGNAME");
        return $"{Settings.GetString(form)}&{field}={Uri.EscapeDataString(tag)}&k={Uri.EscapeDataString(GetHash(tag, Settings.GetString(salt)))}";
    }
}
