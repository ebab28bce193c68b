using System.Reflection;

namespace GlassTide.Tests;

/// <summary>
/// Calls between the folders of src/Game run downwards: whoever reads or changes a folder need not know those above it. What has to run
/// upwards is listed here, with the reason. Static fields are free, since a screen that leads to another writes there what it opens with.
/// </summary>
public sealed class FolderOrderRule : IContentRule
{
    /// <summary>From the bottom. The screens begin with Boot. Whatever is not named here lies above all of them.</summary>
    static readonly string[] Order =
    [
        "Data", "Ui", "Framework", "Service", "Models", "Script", "Shared",
        "Boot", "Cards", "Battle", "Gacha", "Menus", "Commu", "Missions", "Party", "Events", "Home", "Debug",
    ];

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
        ["ADVCardV2 > Card"] = "pages show a card with the widget of the card screens",
        ["ShortCutCtrl > Mission_Top2"] = MissionTab,
        ["CommuSelCtrl3 > Mission_Top2"] = MissionTab,
        ["Mission_Top2 > Mission_ExRoot"] = "the host of an event is told which scene to load",
        ["BattleLoader2 > ADVCtrl"] = "a talk before or after a battle is told its page",
        ["CharacterCardPowUpGUI > ADVGacha"] = CutIn,
        ["Character_CardDetail > ADVGacha"] = CutIn,
        ["Character_Top > StageMedalUI"] = "the team menu shows the medals for sub cards in the window of a battle's result",
        ["Sub_Member > Mission_SupportSelect2"] = "the editor of sub cards lies over the party list, whose back key rests meanwhile",
        ["CharacterPicker > GiftList"] = Picked,
        ["CharacterPicker > Ranking"] = Picked,
        ["CardSort > Mission_FinalCheck"] = Picked,
        ["CardSort > BattleInfo2"] = "the words for a duel's tactics, which are stored",
        ["window_powuppoint > exchange_button"] = "the same window chooses a card's level and the number of exchanges",
        ["ranking_button_texelem > Ranking"] = "a row gives its picture back to the list that has loaded it",
    };

    const string MissionTab = "the list of missions remembers its tab for whoever leads back to it",
        CutIn = "a composition plays one cut-in, as a draw does",
        Picked = "the picker writes the choice on the screen that it lies over";

    public IEnumerable<Finding> Check()
    {
        var needed = new HashSet<string>();
        foreach (var call in CodeCalls.Of(typeof(Beginning).Assembly))
        {
            string from = Folder(call.File), to = call.Files.Select(Folder).MinBy(Level)!;
            if (Level(from) >= Level(to) || call.Member is FieldInfo { IsStatic: true })
                continue;
            string pair = $"{call.Caller.Name} > {call.Called.Name}";
            if (needed.Add(pair) && !Upwards.ContainsKey(pair))
                yield return new("", 0, $"src/Game/{Place(call.File)}:{call.Line}: {from} lies below {to} "
                    + $"and cannot use {call.Called.Name}.{call.Member.Name}: move the code to what it serves, or let it be handed what it asks for");
        }
        foreach (string pair in Upwards.Keys.Except(needed))
            yield return new("", 0, $"No call needs \"{pair}\" in {nameof(FolderOrderRule)} any more: take it out");
    }

    static string Place(string file) => file.Replace('\\', '/').Split("/src/Game/")[^1];

    static string Folder(string file) => Place(file).Split('/')[0];

    static int Level(string folder) => Array.IndexOf(Order, folder) is >= 0 and var level ? level : Order.Length;
}
