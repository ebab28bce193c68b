/*
 * Feeds Tutorial with its two tables, built once and shared. Tutorial.Init takes both: it walks
 * the first by number and searches the second by keyword. The numbers are also what gets reported
 * as the player's progress, so renumbering a row changes where a saved player resumes.
 */
namespace GlassTide;

/// <summary>The steps of the first play, in their order, and the tutorials that single features give once.</summary>
public static class TutorialData
{
    const string Hub = "MyPageV2Kicker", Party = "Mission_SupportSelect";

    /// <summary>
    /// Numbers must ascend, because the next step is the first row with a greater number. Unsaved
    /// steps report nothing when finished: a player who quits at 340 has 200 as the last report and
    /// starts again at 300. Finishing the last row reports 1000 instead of 900, and no row lies
    /// beyond that.
    /// </summary>
    public static readonly Tutorial.Progress[] ProgressArray =
    [
        Step(100, "BattleLoad", saved: true, "tutorial100", "tutorial101", "LoadEndDlg, NoResult"),
        Step(110, "CommuMain", saved: true),
        Step(200, Hub, saved: true, "tutorial200"),
        Step(300, "Character_Top", saved: false, "tutorial300"),
        Step(310, Party, saved: false, "tutorial310"),
        Step(320, Party, saved: false),
        Step(330, Party, saved: false),
        Step(340, "Character_CardSelect", saved: false),
        Step(350, Party, saved: false),
        Step(360, "CharacterTop", saved: true),
        Step(400, Hub, saved: true, "tutorial400"),
        Step(500, "Mission_Top3", saved: false, "tutorial500"),
        Step(510, "Mission_QuestSelect2", saved: false),
        Step(520, Party, saved: false, "tutorial520"),
        Step(530, "Mission_FinalCheck", saved: true, "tutorial530"),
        Step(600, "BattleLoad", saved: true, "tutorial600", "tutorial601", "NoBonus, NoMedal, NoReqFriend, "),
        Step(610, "CommuMain", saved: true),
        Step(700, Hub, saved: true, "tutorial700"),
        Step(800, "CommuSelect3", saved: true, "tutorial800"),
        Step(810, "CommuMain", saved: true, "tutorial810", "tutorial811"),
        Step(900, Hub, saved: true, "tutorial900"),
    ];

    /// <summary>
    /// The first row with the keyword wins, so keywords must differ; scenes may repeat. Tutorial
    /// tests 10100 by number for its ticket condition, so the two must change together.
    /// </summary>
    public static readonly Tutorial.Progress[] SoloArray =
    [
        Lesson(10100, "GachaTop2", "gacha"),
        Lesson(10200, "Character_PowerUp2", "cardpowerup"),
        Lesson(10300, "Character_CardSale", "cardsale"),
        Lesson(10400, "Character_CardDetail", "carddetail"),
        Lesson(10500, "Mission_Top3", "trainings"),
        Lesson(10600, "Character_CharaDetail3", "charadetail"),
        Lesson(10700, "Mission_Top3", "overchapter2"),
    ];

    static Tutorial.Progress Step(int no, string scene, bool saved, string first = "", string second = "", string option = "") => new()
    {
        m_no = no,
        m_scene = scene,
        m_savepoint = saved ? 1 : 0,
        m_json1 = first,
        m_json2 = second,
        m_json1Path = PathOf(first),
        m_json2Path = PathOf(second),
        m_option = option,
    };

    /// <summary>
    /// The keyword is what makes IsSolo true; the script fields stay empty.
    /// </summary>
    static Tutorial.Progress Lesson(int no, string scene, string keyword) => new() { m_no = no, m_scene = scene, m_savepoint = 1, m_soloKeyward = keyword };

    /// <summary>
    /// An empty name stays empty instead of becoming "tutorial/.json"; "tutorial100" gives
    /// "tutorial/tutorial100.json".
    /// </summary>
    static string PathOf(string script) => script == "" ? "" : $"tutorial/{script}.json";
}
