namespace GlassTide;

public partial class EndPoints
{
    /// <summary>Tells the makers of a fault. Nobody waits for the answer, and no other operation for this one.</summary>
    public void PostLog(string category, string str)
    {
        var body = new Json { ["ver"] = JsonUtil.GetInt(NetworkConfig.APIVersion), ["device_type"] = NetworkConfig.device_type };
        if (SessionKey.Length > 0)
            body["session_key"] = SessionKey;
        body["request_id"] = (long)(Clock.RealNow * 1000);
        body["time"] = new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();
        body["native_id"] = Settings.GetString("TAGNAME");
        body["device"] = Device.Model;
        body["os"] = Device.System;
        body["version"] = GetNativeInfo.getAppVersionName();
        body["category"] = category;
        body["data"] = str;
        new HttpCall(NetworkConfig.APIHost + "/qn-api/util/save_error_log.api")
        {
            Body = body.ToUtf8(),
            Headers = { ["User-Agent"] = "Quorin/" + NetworkConfig.AppVersion, ["Content-type"] = "text/json" },
        }.Send();
    }
}
