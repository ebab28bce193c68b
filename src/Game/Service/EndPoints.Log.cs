using System.Collections;

namespace GlassTide;

public partial class EndPoints
{
    /// <summary>Reports a fault to the makers. Nobody waits for the answer, and no other operation for this one.</summary>
    public void PostLog(string category, string str)
    {
        var body = new Json();
        AddEnvelope(body);
        body["time"] = Now;
        body["native_id"] = Settings.GetString("TAGNAME");
        body["device"] = Device.Model;
        body["os"] = Device.System;
        body["version"] = GetNativeInfo.getAppVersionName();
        body["category"] = category;
        body["data"] = str;
        Post(Address("util/save_error_log"), body, m_Timeout);
    }

    /// <summary>
    /// Would keep values with the player's account. This edition has nothing that needs them later, so nothing is sent and nothing can
    /// fail. The tutorial's progress is another matter: see EndPoints.Tutorial.cs.
    /// </summary>
    /// <param name="work">Names and their texts.</param>
    public IEnumerator save_client_data(Json work)
    {
        yield return null;
    }

    /// <summary>Would fetch those values: {"data":{NAME:{"value":TEXT,"update_date":TIME}}}.</summary>
    /// <param name="work">An array of names.</param>
    public IEnumerator load_client_data(Json work)
    {
        yield return null;
    }

    /// <summary>What only the embedded server does. Any other would not know it, and the player would read of a broken connection.</summary>
    static readonly string[] EmbeddedOnly = ["/qn-api/community/warm.api"];

    /// <summary>A request that a page has put together.</summary>
    /// <param name="api">The path below the server's address: "/qn-api/battle/event_select.api".</param>
    public IEnumerator request_from_js(string api, Json? args, bool use_local_json = false)
    {
        // Anything else could name another host, whose owner would get the session key.
        if (api is not ['/', not ('/' or '\\'), ..])
        {
            Log.Warn($"A page asks for \"{api}\": a path on the game server begins with a single /");
            Refuse();
            yield break;
        }
        if (NetworkConfig.APIHost != "" && EmbeddedOnly.Contains(api))
        {
            Refuse();
            yield break;
        }
        m_RequestURL = NetworkConfig.APIHost + api;
        m_RequestArgs = args;
        yield return Request();
    }
}
