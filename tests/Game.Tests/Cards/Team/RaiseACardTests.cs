/*
 * Plays the scripted steps of a new player and then checks that the cards used, sold and stored
 * have left the save, and that the stored one can be read from the depot.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

public class RaiseACardTests : HomeTest
{
    [Fact]
    public void A_new_player_raises_a_card_sells_one_and_stores_the_first()
    {
        new Steps(Player, savePicture: null, "unused.png").Follow("raise-a-card");
        AwaitHome();
        Assert.DoesNotContain(Owned["personas"]!.Items, card => card.GetText("mst_persona_id") is "ps_imoto02" or "ps_toma02" or "ps_nagi03");

        var loading = TeamInfo.s_inst!.StartTask(Character_CardSelect.LoadHidden());
        Player.StepUntil(() => loading.IsDone);
        var depots = Character_CardSelect.s_inst!.mCardDepotManager;
        // First the list of depots, then the content of the first one; each load must finish, as
        // the next step reads its result.
        loading = depots.StartTask(depots._InitDepotList(null));
        Player.StepUntil(() => loading.IsDone);
        loading = depots.StartTask(depots.InitDepotList(CardDepotManager.NumberOf(depots.Depots[0]), isClear: true));
        Player.StepUntil(() => loading.IsDone);
        var stored = depots.MakeTeamInfoMemberCards(0)!;
        Assert.Equal(("ps_nagi03", 2), (stored.name, stored.ti.Lv));
        Assert.True(stored.Level > 1);
    }
}
