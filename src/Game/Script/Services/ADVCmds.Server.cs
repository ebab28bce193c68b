using System.Collections;

namespace GlassTide;

// A page's own requests to the game service, and the values that it would keep with the player's account: this edition keeps none.
public partial class ADVCmds
{
    /// <summary>A status of "saveServer" that counts as success.</summary>
    const int SavedAnyway = 4094;

    static EndPoints Service => EndPoints.s_inst!;

    void RegisterServer()
    {
        Keyword("requestServer", CmdFunc_RequestServer);
        Keyword("loadServer", CmdFunc_LoadServer);
        Keyword("saveServer", CmdFunc_SaveServer);
    }

    bool CmdFunc_RequestServer()
    {
        if (Args.Text("api") is not { } api)
            return true;
        bool isQuiet = Args.Flag("no_errmsg") ?? false;
        return WaitForService(Service.request_from_js(api, Args.Object("args") ?? new Json()), (status, reply) =>
        {
            Reply("status_code", status);
            Reply("data", reply);
        }, failed: isQuiet ? null : status => ErrDlg.OpenSAErr(status));
    }

    bool CmdFunc_LoadServer()
    {
        if (Args.Object("values")?.Copy() is not { } values)
            return Refuse();
        string[] names = [.. values.Keys];
        return WaitForService(Service.load_client_data(Json.Array(names.Select(name => (Json)name))), (_, reply) =>
        {
            foreach (string name in names)
                if (reply?.GetObject("data")?.GetObject(name) is { } stored && stored.GetLong("update_date") != 0)
                    values[name] = stored.GetText("value");
            Reply("values", values);
        }, failed: GiveUp);
    }

    bool CmdFunc_SaveServer() => Args.Object("values") is not { } values ? Refuse() : WaitForService(Service.save_client_data(values),
        (_, reply) => Reply("values", reply?.GetObject("data_result") ?? new Json()), failed: status => status == SavedAnyway ? null : GiveUp(status));

    /// <summary>Holds the batch while an operation runs.</summary>
    /// <param name="then">Gets the status and the reply, null unless that is an object.</param>
    /// <param name="failed">Steps that come in between if the status is not 0.</param>
    bool WaitForService(IEnumerator operation, Action<int, Json?> then, Func<int, IEnumerator?>? failed = null)
    {
        var (status, text) = (EndPoints.Refused, "");
        return WaitFor(Steps(), () => then(status, Json.Parse(text) is { Kind: JsonKind.Object } reply ? reply : null));

        IEnumerator Steps()
        {
            yield return Service.ExCall(operation, (code, answer) => (status, text) = (code, answer), true);
            if (status != 0 && failed?.Invoke(status) is { } steps)
                yield return steps;
        }
    }

    /// <summary>A story cannot go on with values that may be wrong: the command gets no answer, and the game starts anew.</summary>
    static IEnumerator GiveUp(int status)
    {
        yield return ErrDlg.OpenSAErr(status);
        ADVCore.CancelCmdAll();
        SceneLoader.GoHomeWithLogin();
    }
}
