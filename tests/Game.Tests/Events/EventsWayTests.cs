/*
 * Follows the steps named "events" until home is reached, then checks what they leave behind: some
 * ev_ribbon, exactly five ev_lantern and level 2 in evid_explore1.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

public class EventsWayTests : HomeTest
{
    [Fact]
    public void A_player_fights_a_duel_reads_its_ranking_clears_a_level_recaptures_an_area_and_goes_home()
    {
        new Steps(Player, savePicture: null, "unused.png").Follow("events");
        AwaitHome();
        Assert.True(ParamWatcher.GetItemCount("ev_ribbon") > 0);
        Assert.Equal(5, ParamWatcher.GetItemCount("ev_lantern"));
        Assert.Equal(2, Ask(Service.exploration_select("evid_explore1", 1)).GetLong("event_level"));
    }
}
