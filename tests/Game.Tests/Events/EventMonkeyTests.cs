/*
 * Lets a monkey tap at random through the menu and event screens, three rounds per start screen.
 * In each round Enter opens the screen, the monkey rages, LeadOut must reach a state where IsOut
 * holds, and the test fails if Complaints has any entry. Both IsOut and Enter rest on Played: the
 * first is true when none of those scenes is open, the second waits until one is.
 */
using static GlassTide.Ranking.RankingMode;

namespace GlassTide.Tests;

/// <summary>The monkey plays each menu and event screen; afterwards the back key must lead out of it.</summary>
public sealed class EventMonkeyTests : EventTest
{
    const int Rounds = 3;

    /// <summary>
    /// A scene that is missing here counts as outside, so a round that starts in it would hang in
    /// Enter.
    /// </summary>
    static readonly string[] Played =
    [
        MenuTop.Scene, Webbase.Scene, PresentBox.Scene, GiftList.Scene, ShopLoader.Scene, FriendTop.Scene, FriendSearch.Scene, FriendData.Scene,
        Ranking.Scene, DeepDungeon_Top.Scene, Mission_ExRoot.SCENE_NAME,
    ];

    [Theory]
    [InlineData(MenuTop.Scene)]
    [InlineData(PresentBox.Scene)]
    [InlineData(GiftList.Scene)]
    [InlineData(ShopLoader.Scene)]
    [InlineData(FriendSearch.Scene)]
    [InlineData(nameof(RM_RANKING))]
    [InlineData(nameof(RM_FLTEXCHANGE))]
    [InlineData(nameof(RM_ITEMEXCHANGE))]
    [InlineData(nameof(RM_ITEMLIST))]
    [InlineData("duel")]
    [InlineData("evid_explore1")]
    [InlineData("a1")]
    public void Nothing_breaks_and_the_way_out_stays_open(string start)
    {
        Hold("flt_medal", 200);
        Hold("ev_starglass", 500);
        for (int round = 0; round < Rounds; round++)
        {
            Enter(start);
            // The first argument differs in each round: "duel" gives 4 * 3 + round, so 12, 13 and
            // 14.
            var monkey = new Monkey(start.Length * Rounds + round, seconds => Step(1, seconds))
            {
                Spares = static item => item.Name is "button_back" or "button_cp",
                HasLeft = IsOut,
            };
            monkey.Rage(20);
            monkey.LeadOut(IsOut, onwards: "Button1");
            Assert.True(!Complaints.Any(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
            Player.Wait(2);
        }
    }

    static bool IsOut() => !Array.Exists(Played, IsOpen);

    void Enter(string start)
    {
        // The last monkey may have left for a screen that takes its card list down when it is left properly.
        SceneObject.Find(Character_CardSelect.Scene)?.DestroyNow();
        // Names of ranking modes are tried first, then scenes; what is neither, such as "duel" or
        // "a1", is taken for an event id.
        if (Enum.TryParse(start, out Ranking.RankingMode list))
            Gallery.EventRooms.Open(list);
        else if (Played.Contains(start))
            Scenes.Load(start);
        else
            OpenEvent(start);
        Player.StepUntil(() => !IsOut());
    }
}
