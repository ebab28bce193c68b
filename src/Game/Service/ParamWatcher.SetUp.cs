using System.Collections;

namespace GlassTide;

// The first state of a session: the tables from the texts that the game service has read, and a player without a past.
public partial class ParamWatcher
{
    /// <summary>What a screen waits for before it reads the state.</summary>
    public static GameTask SetUpCor(bool useServer) => s_inst!.StartTask(s_inst._SetUpCor(useServer));

    /// <summary>Reads the tables and makes the first state, within one step. A second run does nothing.</summary>
    public IEnumerator _SetUpCor(bool useServer)
    {
        if (isSetUp)
            yield break;
        isSetUp = true;
        Progress();
        ReadMasters(EndPoints.api_get_master.master);
        Progress();
        charas = new Json();
        foreach (var (id, row) in mst_chara_array.index)
            charas[id] = FirstState(row);
        player = FirstPlayer();
        isOK = true;
        yield return true;

        static void Progress()
        {
            if (SceneLoader.s_inst != null)
                SceneLoader.s_inst.UpdateProgressPlus(1);
        }
    }
}
