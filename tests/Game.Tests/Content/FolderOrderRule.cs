namespace GlassTide.Tests;

/// <summary>
/// Calls between the folders of src/Game run downwards: whoever reads or changes a folder need not know those above it. What has to run
/// upwards is listed here, with the reason.
/// </summary>
public sealed class FolderOrderRule : IContentRule
{
    /// <summary>From the bottom. All other folders hold screens, which lead to each other.</summary>
    static readonly string[] Order = ["Data", "Ui", "Framework", "Service", "Models", "Script", "Boot"];

    /// <summary>
    /// Who calls whom above it, and why. Before you add a pair, see whether the code can lie with what it serves, or be handed what it asks
    /// for.
    /// </summary>
    static readonly Dictionary<string, string> Upwards = new()
    {
        ["ParamWatcher > CModelHolder"] = "figures of the old deck are let go as soon as a reply brings a new one",
        ["VOXEMan > SceneLoader"] = "the file of a streamed sound is fetched like any other",
        ["SceneLoader > EndPoints"] = "the game service knows which files are current, and hears of downloads that fail",
        ["EndPoints > BattleInfo2"] = "a battle's requests name its stage alone; event and support are in the hand-off record",
        ["ADVCmds > ADVCtrl"] = "a page that asks for somebody chooses whom the next talk is with",
        ["ADVCardV2 > Card"] = "pages show a card with the widget of the card screens",
        ["BootLoader2 > Webbase"] = "the title opens the same pages as home",
        ["ShortCutCtrl > Mission_Top2"] = ToScreens,
        ["ShortCutCtrl > Ranking"] = ToScreens,
        ["ShortCutCtrl > Character_TopDumy"] = ToScreens,
        ["ShortCutCtrl > CommuSelCtrl3"] = ToScreens,
        ["ShortCutCtrl > ShopLoader"] = ToScreens,
        ["ShortCutCtrl > Webbase"] = ToScreens,
    };

    const string ToScreens = "the shortcut menu chooses what the next screen opens with";

    public IEnumerable<Finding> Check()
    {
        var needed = new HashSet<string>();
        foreach (var call in CodeCalls.Of(typeof(Beginning).Assembly))
        {
            string from = Folder(call.File), to = call.Files.Select(Folder).MinBy(Level)!;
            if (Level(from) >= Level(to))
                continue;
            string called = (call.Member as Type ?? call.Member.DeclaringType!).Name, pair = $"{call.Caller.Name} > {called}";
            if (needed.Add(pair) && !Upwards.ContainsKey(pair))
                yield return new("", 0, $"src/Game/{Place(call.File)}:{call.Line}: {from} lies below {to} "
                    + $"and cannot use {called}.{call.Member.Name}: move the code to what it serves, or let it be handed what it asks for");
        }
        foreach (string pair in Upwards.Keys.Except(needed))
            yield return new("", 0, $"No call needs \"{pair}\" in {nameof(FolderOrderRule)} any more: take it out");
    }

    static string Place(string file) => file.Replace('\\', '/').Split("/src/Game/")[^1];

    static string Folder(string file) => Place(file).Split('/')[0];

    static int Level(string folder) => Array.IndexOf(Order, folder) is >= 0 and var level ? level : Order.Length;
}
