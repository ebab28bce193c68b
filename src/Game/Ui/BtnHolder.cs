namespace GlassTide;

/// <summary>
/// Knows every <see cref="BtnElem"/> by its object's name, so that a tutorial or a transition can lock all buttons or some; those
/// that come later follow what was asked for. The one among the services serves every scene.
/// </summary>
public class BtnHolder : Component
{
    static readonly HashSet<BtnElem> hsBtn = [];

    /// <summary>What was asked for by name: standing, and waiting for the end of the frame's updates.</summary>
    static readonly OrderedDictionary<string, bool> dicReq = [], dicReqLate = [];

    static bool activefl = true;

    static BtnHolder() => World.Resetting += ForgetRequests;

    /// <summary>False for one that is known already. Coming in may lock an element, but never unlocks it.</summary>
    public static bool Entry(BtnElem e)
    {
        if (!hsBtn.Add(e))
            return false;
        if (!dicReq.GetValueOrDefault(e.Owner.Name, activefl))
            e.SetActive(false);
        return true;
    }

    /// <summary>What was asked for its name goes with it.</summary>
    public static void Remove(BtnElem e)
    {
        hsBtn.Remove(e);
        dicReq.Remove(e.Owner.Name);
    }

    /// <summary>All of that name; null without any.</summary>
    public static BtnElem[]? Get(string str) => hsBtn.Where(e => e.Owner.Name == str).ToArray() is { Length: > 0 } found ? found : null;

    /// <summary>Also ends what was asked for by name.</summary>
    public static void SetActiveAll(bool fl)
    {
        activefl = fl;
        Switch([.. hsBtn], fl);
        dicReq.Clear();
    }

    public static void SetActive(string str, bool fl)
    {
        dicReq[str] = fl;
        Switch(Get(str) ?? [], fl);
    }

    /// <summary>After this frame's updates: a button that locks itself this way still sounds.</summary>
    public static void SetActiveLate(string str, bool fl) => dicReqLate[str] = fl;

    protected override void OnLateUpdate()
    {
        if (dicReqLate.Count == 0)
            return;
        var asked = dicReqLate.ToArray();
        dicReqLate.Clear();
        foreach (var (name, fl) in asked)
            SetActive(name, fl);
    }

    protected override void OnSceneLoaded(string scene) => ForgetRequests();

    /// <param name="elements">A copy: switching one may make or destroy others.</param>
    static void Switch(BtnElem[] elements, bool fl)
    {
        foreach (var element in elements)
            if (element)
                element.SetActive(fl);
    }

    static void ForgetRequests()
    {
        activefl = true;
        dicReq.Clear();
        dicReqLate.Clear();
    }
}
