namespace GlassTide;

// Music, effects and voices of a page. "bgm" and "se" are done at once; an answer that they ask for comes when the sound has ended.
public partial class ADVCmds
{
    /// <summary>The sounds that scripts have started and that may still be heard, oldest first.</summary>
    public static readonly List<seid_str> lstSEID = [];

    /// <param name="seid">The play id, as the sound manager gave it.</param>
    /// <param name="str">The sound's name without its folders.</param>
    public readonly record struct seid_str(string? seid, string str);

    /// <summary>Lets a page wait for the sound by its name, and ends it with the controller.</summary>
    public static void SEIDEntry(string str, string? seid) => lstSEID.Add(new seid_str(seid, VOXEMan.GetIDStr(str)));

    /// <summary>The play id of the oldest sound of that name, in whatever folder.</summary>
    public static string? FindSEIDofName(string str) => lstSEID.Find(sound => sound.str == VOXEMan.GetIDStr(str)).seid;

    void RegisterSounds()
    {
        Keyword("bgm", CmdFunc_BGM);
        Keyword("stopBgm", CmdFunc_StopBGM);
        Keyword("se", CmdFunc_SE);
        Keyword("seWait", CmdFunc_WaitSE);
        Immediate("imStreamSe", CmdFunc_IM_StreamingSE);
    }

    void UpdateSounds() => lstSEID.RemoveAll(sound => !VOXEMan.IsExist(sound.seid));

    static void TearDownSounds()
    {
        foreach (var sound in lstSEID.ToArray())
            VOXEMan.Stop(sound.seid);
    }

    static void ForgetSounds() => lstSEID.Clear();

    static bool CmdFunc_BGM()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        string? id = VOXEMan.PlayBGMDirect(name);
        VOXEMan.SetVolume(id, Args.Float("volume") ?? 1);
        return AnswerAfterSound(id);
    }

    static bool CmdFunc_StopBGM()
    {
        VOXEMan.StopBGM();
        return true;
    }

    static bool CmdFunc_SE() => Args.Text("name") is { } name ? AnswerAfterSound(StartSound(name, Args)) : Refuse();

    static bool CmdFunc_IM_StreamingSE()
    {
        if (ImArgs.Text("name") is not { } name)
            return Refuse();
        StartSound(name, ImArgs);
        return true;
    }

    static bool CmdFunc_WaitSE()
    {
        if (Args.Text("name") is not { } name)
            return Refuse();
        string? id = FindSEIDofName(name);
        return !VOXEMan.IsExist(id) || WaitUntil(() => !VOXEMan.IsExist(id));
    }

    /// <summary>A registered bank of that name, or else the file.</summary>
    static string? StartSound(string name, CmdArgs args)
    {
        string? id = VOXEMan.Play(name, VOXEMan.entries.ContainsKey(name) ? 0 : VOXEMan.PlayOpt.Streaming);
        SEIDEntry(name, id);
        VOXEMan.SetVolume(id, args.Float("volume") ?? 1);
        return id;
    }

    static bool AnswerAfterSound(string? id)
    {
        if (ADVCore.DeferAnswer(jsonCmd) is { } answer)
            VOXEMan.SetCallBack(id, answer);
        return true;
    }
}
