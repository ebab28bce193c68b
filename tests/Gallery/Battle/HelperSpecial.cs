/*
 * Switches the core to battle mode with a deck of one member, whose subpersona is the first row of
 * the master table, and then fires that row's special over and over. Build sets the screen
 * camera's depth and starts Play on the script itself; Play waits for isReady before the first
 * special, and its loop has no end.
 */
using System.Collections;

namespace GlassTide.Gallery;

/// <summary>How the battle page presents a helper's special, again and again.</summary>
sealed class HelperSpecial : IExhibit
{
    public void Build()
    {
        SceneFiles.Template("screen")!.Copy().GetBelow<Camera>()!.Depth = 0;
        var script = SceneFiles.Template("battle/script")!.Copy().Get<ADVBattle>()!;
        script.StartTask(Play(script));
    }

    static IEnumerator Play(ADVBattle script)
    {
        yield return Rehearsal.Prepare();
        var helper = ParamWatcher.mst_subpersona_array.First();
        // The deck and the status below take their id from the same row, so the assist at sub1 is
        // the deck's own.
        script.SetData(Json.Parse($$"""{ "deck": { "charas": [{ "subpersona_infos": [{ "mst_subpersona_id": "{{helper.mst_subpersona_id}}" }] }] } }""")!);
        var status = Json.Parse($$"""
            { "charas": { "P1": { "name": "汐見ナギ",
              "assists": [{ "position": "sub1", "mst_persona_id": "{{helper.mst_subpersona_id}}", "persona_level": 3 }] } } }
            """)!;
        script.SetCmdSet();
        ADVCore.ChangeMode(ADVCore.Mode.BATTLE, null);
        while (!ADVCore.isReady)
            yield return null;
        while (true)
        {
            script.StartSPMagic("P1", true, "sub1", 0, helper.special_id, status, null, null, false);
            yield return Wait.Seconds(3);
        }
    }
}
