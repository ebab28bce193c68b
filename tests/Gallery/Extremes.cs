using System.Globalization;

namespace GlassTide.Gallery;

/// <summary>What takes the most room: the longest names and the largest numbers that a save can hold.</summary>
static class Extremes
{
    const long Most = 999_999_999;

    /// <summary>Makes the save that of somebody who has everything. It counts from the next start.</summary>
    public static void Fill()
    {
        CardRooms.GiveSamples(90);
        bool isSaved = AccountSnapshot.ChangePlayer(player =>
        {
            player["nickname"] = "瀬名鏡乃夜明千里";
            player["salutation"] = "食堂に増やしてほしいメニューは？\n湯気屋の大盛り定食と島レモン紅茶";
            player["rank_point"] = Most;
            // With room for one more reward, or a result would have nothing to tell.
            player["items"] = Json.Array(ParamWatcher.mst_item_array.Select(item =>
                new Json { ["mst_item_id"] = item.mst_item_id, ["count"] = item.max_num - 20 }));
        });
        isSaved &= LocalSave.Change(owned =>
        {
            var placed = owned["decks"]!.Items.Append(owned["deck"]!).SelectMany(deck => deck["charas"]!.Items);
            foreach (var card in owned["personas"]!.Items.Concat(owned["charas"]!.Items).Concat(placed))
            {
                card["persona_exp"] = ParamWatcher.mst_lvup_persona_array.GetExpInLv((int)card.GetLong("persona_max_level"));
                card["persona_skill_exp"] = Most;
                if (card.Has("chara_exp"))
                    (card["chara_exp"], card["dp"]) = (Most, 100);
            }
        });
        if (!isSaved)
            throw new PlayFault("The save cannot be written");
    }

    /// <summary>Texts that shrank until nobody reads them.</summary>
    public static IEnumerable<string> TinyTexts() => SceneObject.All<Label>()
        .Where(label => label is { IsRunning: true, Text: not "" } && label.ShownSize < Math.Min(11, label.Size - .1f))
        .Select(label => string.Create(CultureInfo.InvariantCulture, $"{label.Owner.Path}: \"{label.Text}\" in {label.ShownSize:0.0}"));
}
