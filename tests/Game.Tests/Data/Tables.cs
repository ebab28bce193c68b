namespace GlassTide.Tests;

static class Tables
{
    /// <summary>
    /// Reads all master tables anew: the named ones with these rows, JSON objects with commas between them, the others empty.
    /// </summary>
    public static void Read(params (string Name, string Rows)[] tables)
    {
        EndPoints.api_get_master = new();
        foreach (string name in EndPoints.MasterList)
            EndPoints.api_get_master.master[name] = new();
        foreach (var (name, rows) in tables)
            EndPoints.api_get_master.master[name] = new() { data = $$"""{"masterJson":[{{rows}}]}""" };
        ParamWatcher.ReadMasters(EndPoints.api_get_master.master);
    }
}
