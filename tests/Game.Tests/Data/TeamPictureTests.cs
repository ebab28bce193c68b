/*
 * Runs the store's picture tasks against shipped bundles and checks the kept textures, their
 * reference counts and the filled cell of the lent character. A test ships the bundles it wants
 * found, starts a task with Run or StartTask, and then reads the store's dictionary or the
 * widgets. The two fake classes at the end write their calls to the static list Shown, so the
 * order of calls can be compared.
 */
namespace GlassTide.Tests;

public class TeamPictureTests : DownloadTest
{
    static TeamInfo Team => TeamInfo.s_inst!;

    public TeamPictureTests() => Tables.Read(("mst_persona_array", """{"mst_persona_id":"mio1","name":"a","boost":100}"""));

    [Fact]
    public void A_picture_is_loaded_once_and_goes_with_all_others()
    {
        ShipBundle("mio1_m");
        // StartTask does not wait for the end, so the second load meets the first one still under
        // way. The pair leaves a count of 3, and a later load of the finished picture neither
        // raises it nor changes the request id.
        Team.StartTask(Load("mio1")); // two cells ask at once
        Run(Load("mio1"));
        var kept = Team.m_MemberCardTexturesB["mio1"];
        var picture = kept.m_Texture!;
        Assert.Equal(("mio1_m", 3), (picture.Name, kept.m_ReferenceCount));
        string request = Team.ldReqId;
        Run(Load("mio1"));
        Assert.Equal((request, 3), (Team.ldReqId, kept.m_ReferenceCount));
        Step();
        Assert.Equal(-1, AssetBundleMan.s_inst!.CheckRequestEnd(request));

        Team.TeamInfoDelete();
        Assert.True(picture.IsFreed);
        Assert.Null(TeamInfo.GetTexture(Team.m_MemberCardTexturesB, "mio1"));
    }

    [Fact]
    public void What_is_missing_leaves_no_trace()
    {
        // No table row exists for this card, so no request starts. The card mio1 has a row but no
        // shipped bundle: its request starts, fails and is logged.
        Run(Load("unknown"));
        Assert.Equal("", Team.ldReqId);
        Run(Load("mio1"));
        Step();
        Assert.Empty(Team.m_MemberCardTexturesB);
        Assert.Equal(-1, AssetBundleMan.s_inst!.CheckRequestEnd(Team.ldReqId));
        ExpectLog("mio1_m");
    }

    [Fact]
    public void The_lent_character_gets_its_card_and_its_face()
    {
        ShipBundle("mio1_m");
        ShipBundle("CharaFace_mio");
        var cell = new SceneObject("Cell").Add<ShownCell>();
        (cell.m_level, cell.m_name) = (Part<Label>(), Part<Label>());
        (cell.m_friend, cell.m_cardEmpty, cell.m_icon) = (Part<Sprite>(), Part<Sprite>(), Part<TextureWidget>());
        cell.m_cardBase = Part<ShownCard>();
        cell.m_deckRoot = cell.Owner;
        cell.m_cardBase.m_base = Part<TextureWidget>();
        // Both pictures start hidden, so finding them enabled later proves that the loading
        // switched them on.
        cell.m_icon.Enabled = cell.m_cardBase.m_base.Enabled = false;
        var info = Team.m_chararootInfo;
        (info.pname, info.cname, info.plv, info.clv, info.nickname) = ("mio", "mio1", 12, 3, "凪");
        Run(Team._SetSupportChararoot(cell.Owner, null));
        Assert.Equal(("12", "凪", false), (cell.m_level.Text, cell.m_name.Text, cell.m_friend.Enabled));
        Assert.Equal(("mio1_m", "CharaFace_mio"), (cell.m_cardBase.m_base.Texture?.Name, cell.icon?.Texture?.Name));
        Assert.True(cell.m_icon.Enabled && cell.m_cardBase.m_base.Enabled, "a picture has come but stays hidden");
        Assert.Equal(["cell 0 -1 3", "mark 999", "card mio1 0 3 100 -1 True"], Shown);

        T Part<T>() where T : Component, new() => new SceneObject("Part", cell.Owner).Add<T>();
    }

    /// <summary>
    /// Static because the fakes are made by Add and cannot be handed a list. Nothing clears it, so
    /// another test that fills it must empty it first.
    /// </summary>
    static readonly List<string> Shown = [];

    class ShownCell : chararoot
    {
        public override void Init(int index, int allindex, int bgno) => Shown.Add($"cell {index} {allindex} {bgno}");

        public override void SetMark(int no) => Shown.Add($"mark {no}");
    }

    class ShownCard : Card
    {
        public override void InitInfo2(string persona_id, int speed, int level, int power, int point, bool isUse) =>
            Shown.Add($"card {persona_id} {speed} {level} {power} {point} {isUse}");
    }

    static System.Collections.IEnumerator Load(string card) =>
        Team._SetCardTextureWithReferenceCount(card, Card.ThumbTypeClass.ThumbType.MID);
}
