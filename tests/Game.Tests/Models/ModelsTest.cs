/*
 * Prepares what tests with real models share: the master tables, ParamWatcher, and "imoto" as the
 * guide. The helpers build on one another: Request describes a character, Do enters a command and
 * steps until it has finished, Load and LoadSD borrow through Do, and Stage puts the borrowed
 * object into the scene. Deck should be called before loading if the test depends on who is a
 * member.
 */
namespace GlassTide.Tests;

/// <summary>A test with the model holder, the game's own tables and its built figures.</summary>
public abstract class ModelsTest : ServicesTest
{
    protected ModelsTest()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        Holder.SetWinCharID("imoto", "", "", "", "", "");
    }

    protected static CModelHolder Holder => CModelHolder.s_inst!;

    protected static CModelHolder.CharModelInfo Request(string cid) => (GuideIdentity.First with { win_cid = cid }).Request();

    /// <summary>Members with their first cards; a name after "+" is a guest.</summary>
    protected static void Deck(params string[] members) => ParamWatcher.UpdateDeck(new Json
    {
        ["charas"] = Json.Array(members.Select(member => new Json
        {
            ["mst_chara_id"] = member.TrimStart('+'),
            ["mst_persona_id"] = ParamWatcher.GetMstChara(member.TrimStart('+'))!.mst_persona_id,
            ["is_support"] = member[0] == '+' ? 1 : 0,
        })),
    });

    /// <summary>
    /// Hands back the object it was given, which the holder has filled in meanwhile. Commands about
    /// no particular model take null. A cancelled command would run into the limit of 5 here, as
    /// its tag does not finish.
    /// </summary>
    protected T Do<T>(CModelHolder.Cmd cmd, T about) where T : CModelHolder.ModelInfo?
    {
        var tag = Holder.CmdEntry(cmd, about);
        Player.StepUntil(() => tag.fin, 5, $"the end of {cmd}");
        return about;
    }

    protected CModelHolder.CharModelInfo Load(string cid, CModelHolder.Cmd cmd = CModelHolder.Cmd.Load) => Do(cmd, Request(cid));

    protected CModelHolder.SDModelInfo LoadSD(string id) => Do(CModelHolder.Cmd.SDLoad, new CModelHolder.SDModelInfo { sdmodel_id = $"SD_{id}01" });

    /// <summary>Puts it into the scene, before a camera.</summary>
    protected static SceneObject Stage(CModelHolder.ModelInfo lent)
    {
        // Every call makes a stage and camera of its own, so models staged one after another do
        // not share a parent. The model takes the stage's place instead of keeping its former one.
        lent.go!.SetParent(new SceneObject("Stage").Add<Camera>().Owner, keepPose: false);
        return lent.go;
    }

    protected static void ChangeScene()
    {
        SceneFiles.Offer("scenes/Empty.xml", "<scene/>");
        Scenes.Load("Empty");
        Step(3);
    }
}
