using static GlassTide.Ranking.RankingMode;

namespace GlassTide.Tests;

/// <summary>The monkey plays each menu and event screen; afterwards the back key must lead out of it.</summary>
public sealed class EventMonkeyTests : EventTest
{
    const int Rounds = 3;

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
            var monkey = new Monkey(start.Length * Rounds + round, Frame) { Spares = static item => item.Name is "button_back" or "button_cp" };
            try
            {
                monkey.Rage(20);
            }
            catch (OperationCanceledException)
            {
                // It has left for a screen that has its own monkey.
                Input.PushUp(default);
                Input.PushKey(Key.Escape, false);
                Input.PushFocus(true);
            }
            for (int tries = 0; tries < 40 && !IsOut(); tries++)
                StepOutwards();
            Assert.True(!Complaints.Any(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
            Assert.True(IsOut(), $"In {Scenes.Active.Name}, to touch: {string.Join(", ", Player.Touchable().Select(item => item.Name))}\n{monkey.Diary}");
            Player.Wait(2);
        }
    }

    static bool IsOut() => !Array.Exists(Played, IsOpen);

    void Enter(string start)
    {
        if (Enum.TryParse(start, out Ranking.RankingMode list))
            Gallery.EventRooms.Open(list);
        else if (Played.Contains(start))
            Scenes.Load(start);
        else
            OpenEvent(start);
        Player.StepUntil(() => !IsOut());
    }

    void Frame(double seconds)
    {
        Step(1, seconds);
        if (IsOut())
            throw new OperationCanceledException();
    }

    void StepOutwards()
    {
        Player.Wait(.6);
        if (IsOut())
            return;
        if (Player.Touchable().Find(item => item.Name == "Button1") is { } onwards)
            Player.Tap(onwards);
        else
            Player.Press(Key.Escape);
    }
}
