namespace GlassTide.Server;

/// <summary>Texts that the tutorial keeps with the account, each with the time of its last change.</summary>
static class ClientValues
{
    const string Block = "client_data";

    [Operation("util/save_client_data")]
    static Json Save(Json request)
    {
        var values = request.GetObject("params") ?? throw new Refusal(Status.BadRequest, "\"params\" is no object");
        return Account.Change(account =>
        {
            var kept = account.Save.Child(Block);
            foreach (var (name, value) in values.Keys.Zip(values.Items))
                kept[name] = new Json { ["value"] = value.Kind == JsonKind.Text ? value : value.ToText(), ["update_date"] = Dates.Now };
        });
    }

    /// <summary>Names that were never saved are left out.</summary>
    [Operation("util/load_client_data")]
    static Json Load(Json request)
    {
        Json? kept = Account.Read().Save[Block];
        var data = new Json();
        foreach (var name in request.List("keys"))
            if (kept?[name.Text] is { } entry)
                data[name.Text] = entry;
        return new() { ["data"] = data };
    }
}
