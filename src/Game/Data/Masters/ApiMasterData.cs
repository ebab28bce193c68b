namespace GlassTide;

/// <summary>One table's text, as read from its file and not yet turned into rows.</summary>
public class ApiMasterData
{
    public string? data;
    public string digest = "";
}

/// <summary>The texts of all master tables, by table name.</summary>
public class ApiGetMaster
{
    public readonly Dictionary<string, ApiMasterData> master = [];
}
