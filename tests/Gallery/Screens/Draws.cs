using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Opens the gacha screen with draws that the local service never gives: ten cards of all rarities, a new character, a stamp.</summary>
public sealed class Draws : Component
{
    static readonly string[] Cards =
        ["ps_nagi04", "ps_toma01", "ps_kanon01", "ps_riku04", "ps_iori01", "ps_imoto01", "ps_gen01", "ps_toma04", "ps_sorane01", "ps_riku01"];

    /// <summary>Turns the reply of a draw into one of ten cards, the first of which brings its character.</summary>
    public static void MakeTen(Json reply)
    {
        var drawn = reply["rewards"]![0];
        reply["rewards"] = Json.Array([.. Cards.Select(CardOf), new Json { ["reward_type"] = "chara", ["name"] = "nagi" }]);
        reply["sheet"] = Json.Parse("""
            {"assetname": "sheet_lamp", "sheet_rows": 3, "sheet_cols": 3, "is_choose_next_sheet": 0, "sheet_items":
              [{"row": 1, "col": 1, "is_stamped": 1}, {"row": 1, "col": 2, "is_stamped": 1, "is_new_stamp": 1}, {"row": 1, "col": 3}]}
            """);

        Json CardOf(string id, int index)
        {
            var card = drawn.Copy();
            card["name"] = id;
            card["is_new"] = index % 3 == 0 ? 1 : 0;
            return card;
        }
    }

    protected override void OnStarted() => StartTask(Open());

    IEnumerator Open()
    {
        yield return Rehearsal.Prepare();
        Owner.Survive();
        Scenes.Load(GachaTopGUI.Scene);
        while (SceneObject.All<GachaTopGUI>().Count == 0)
            yield return null;
        SceneObject.All<GachaTopGUI>()[0].AmendDraw = MakeTen;
        Owner.Destroy();
    }
}

sealed class Gacha : IExhibit
{
    public void Build() => new SceneObject(nameof(Draws)).Add<Draws>();
}
