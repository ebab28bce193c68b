/*
 * Loads four pairs of card kind and size into a card and compares the name of its wings texture,
 * where null means no wings.
 */
using static GlassTide.Card.ThumbTypeClass;

namespace GlassTide.Tests;

public class CardWingsTests : ScriptTest
{
    [Fact]
    public void Only_a_large_card_of_the_highest_rarity_bursts_its_frame()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        var card = SceneFiles.Template("cards/card")!.Copy().Get<Card>()!;
        foreach (var (id, type, wings) in new[]
        {
            ("ps_nagi04", ThumbType.FULL, "ps_nagi04_w"), ("ps_nagi03", ThumbType.FULL, null), ("ps_gen03", ThumbType.FULL, "ps_gen03_w"),
            ("ps_gen03", ThumbType.MID, null),
        })
        {
            // One card object serves all rows, so wings left over from the row before would fail a
            // null row. The frame limit turns an endless load into a failed assertion.
            var loading = card.StartTask(card.InitSync2(id, 0, 1, 0, Card.NoPoint, type));
            for (int frames = 0; !loading.IsDone && frames < 100; frames++)
                Step();
            Assert.Equal((true, wings), (loading.IsDone, card.m_wings!.Texture?.Name));
        }
    }
}
