namespace GlassTide;

// Cards that a page shows: on the scene's own panel, or with "cid" on a further one that the page has made.
public partial class ADVCmds
{
    /// <summary>A controller without it has no keywords for cards.</summary>
    public ADVCardV2? cardV2;

    public readonly Dictionary<string, ADVCardV2> dicCardV2s = [];

    /// <summary>The scene's panel as it was before its first card: further ones are copies of this.</summary>
    SceneObject? cardV2Clone;

    public bool CmdFunc_DispCardV2() => DispCardV2(Args.Text("effect") ?? "");

    protected bool DispCardV2(string effect)
    {
        if (CardPanel() is not { } shown || Args.Text("name") is not { } pid || PersonalityInfo.Find(pid) == null)
            return Refuse();
        int level = Args.Int("level") ?? (Args.Int("exp") is { } exp ? ParamWatcher.GetPersonaLvInExp(exp, 1) : 1);
        int speed = Args.Int("spd_exp") is { } spdExp ? ParamWatcher.GetPersonaSpeedLvInExp(spdExp, 1) : 1;
        bool isFilled = false, waits = WantsWait;
        shown.Disp(pid, level, speed, effect, Args.Text("mark") ?? "", () => isFilled = true);
        return WaitUntil(() => !shown.IsRunning || isFilled && !(waits && shown.IsExec()));
    }

    public bool CmdFunc_UndispCardV2()
    {
        if (CardPanel() is not { } shown)
            return Refuse();
        shown.Undisp();
        return !WantsWait || WaitForCard(shown);
    }

    public bool CmdFunc_WaitCardV2() => CardPanel() is { } shown ? WaitForCard(shown) : Refuse();

    public bool CmdFunc_SetCardV2Pos()
    {
        if (CardPanel()?.Owner is not { } root)
            return Refuse();
        PlaceByArgs(root);
        AnchorToBottom(root, keepsZ: true);
        return true;
    }

    /// <summary>Applies the command's "x" and "y", and then its "trans", to an object's local pose.</summary>
    protected static void PlaceByArgs(SceneObject root)
    {
        var pos = root.LocalPosition;
        var rot = root.LocalRotation;
        var sc = root.LocalScale;
        (pos.X, pos.Y) = (Args.Float("x") ?? pos.X, Args.Float("y") ?? pos.Y);
        if (Args.Object("trans") is { } trans)
            GetTrans(trans, ref pos, ref rot, ref sc);
        root.LocalPosition = pos;
        root.LocalRotation = rot;
        root.LocalScale = sc;
    }

    void RegisterCards()
    {
        if (!cardV2)
            return;
        foreach (string ending in (string[])["", "S"])
        {
            Keyword("dispCardVer2" + ending, CmdFunc_DispCardV2);
            Keyword("undispCardVer2" + ending, CmdFunc_UndispCardV2);
            Keyword("waitCardVer2" + ending, CmdFunc_WaitCardV2);
            Keyword("setCardPosVer2" + ending, CmdFunc_SetCardV2Pos);
        }
        Keyword("createCardVer2S", CmdFunc_CreateCardV2);
        Keyword("destroyCardVer2S", CmdFunc_DestroyCardV2);
    }

    void SetUpCards() => cardV2Clone = cardV2 ? cardV2.Owner.Copy(cardV2.Owner.Parent) : null;

    void TearDownCards()
    {
        cardV2Clone?.Destroy();
        foreach (var further in dicCardV2s.Values)
            further.Owner.Destroy();
        dicCardV2s.Clear();
    }

    bool CmdFunc_CreateCardV2()
    {
        if (Args.Text("cid") is not { } cid)
            return Refuse();
        if (cardV2Clone && !dicCardV2s.GetValueOrDefault(cid))
            dicCardV2s[cid] = cardV2Clone.Copy(cardV2Clone.Parent).Get<ADVCardV2>()!;
        return true;
    }

    bool CmdFunc_DestroyCardV2()
    {
        if (Args.Text("cid") is not { } cid)
            return Refuse();
        if (dicCardV2s.Remove(cid, out var further))
            further.Owner.Destroy();
        return true;
    }

    /// <summary>The one that the command is about.</summary>
    ADVCardV2? CardPanel() => (Args.Text("cid") is { } cid ? dicCardV2s.GetValueOrDefault(cid) : cardV2) is { IsDestroyed: false } found ? found : null;

    /// <summary>One that is switched off or gone never gets to its end.</summary>
    static bool WaitForCard(ADVCardV2 shown) => !shown.IsExec() || WaitUntil(() => !shown.IsRunning || !shown.IsExec());
}
