using System.Collections;

namespace GlassTide;

/// <summary>
/// The pictures of a list's cells. Each lies in a bundle of its own name. They come one at a time; those that nobody shows any more
/// are kept for when the player scrolls back, until there are too many.
/// </summary>
public class TexHolder : Component
{
    /// <summary>With more than these the oldest of those that nobody shows go, until a quarter is left.</summary>
    const int maxcnt = 29;

    readonly Dictionary<string, THInfo> dic = [];
    readonly LinkedList<THInfo> lstDisp = new(), lstDust = new();
    THInfo? dlinf;

    public class THInfo
    {
        public string fn = "";

        /// <summary>Null until it has come.</summary>
        public Texture? tex;

        /// <summary>How many show it.</summary>
        public int cnt;

        /// <summary>Its place among those that are shown, or among those that are not.</summary>
        public LinkedListNode<THInfo>? lln;
    }

    /// <summary>It is there or on its way.</summary>
    public bool Contains(string fn) => dic.ContainsKey(fn);

    /// <summary>The picture for one more to show; null if it is not there.</summary>
    public Texture? Get(string fn)
    {
        if (dic.GetValueOrDefault(fn) is not { tex: not null } info)
            return null;
        if (info.lln!.List == lstDust)
        {
            info.cnt = 0;
            Move(info, lstDisp);
        }
        info.cnt++;
        return info.tex;
    }

    /// <summary>One shows it no longer.</summary>
    public void Dest(string fn)
    {
        if (dic.GetValueOrDefault(fn) is not { } info)
            return;
        info.cnt--;
        if (info.cnt <= 0 && info.lln?.List == lstDisp)
            Move(info, lstDust);
    }

    /// <summary>
    /// Brings a picture: at once if it is there. False, with nothing for <paramref name="act"/>, while another one is on its way: ask again.
    /// </summary>
    public bool DL(string fn, Action<Texture?> act)
    {
        if (Get(fn) is { } there)
        {
            act(there);
            return true;
        }
        if (IsDL())
        {
            act(null);
            return false;
        }
        Reduce();
        dic[fn] = dlinf = new THInfo { fn = fn, cnt = 1 };
        StartTask(DLCor(dlinf, act));
        return true;
    }

    public bool IsDL() => dlinf != null;

    protected override void OnDestroyed()
    {
        foreach (var info in dic.Values)
            info.tex?.Release();
        dic.Clear();
    }

    IEnumerator DLCor(THInfo info, Action<Texture?> act)
    {
        AssetBundleContainer? container = null;
        bool hasCome = false;
        string request = AssetBundleMan.s_inst!.Load(info.fn, found => (container, hasCome) = (found, true), 0);
        try
        {
            // The end of the frame is the earliest moment after bundles have come.
            while (!hasCome)
                yield return Wait.EndOfFrame;
            if (container)
            {
                yield return container.LoadAsset<Texture>(info.fn);
                info.tex = container.AssetObj as Texture;
            }
        }
        finally
        {
            // Also when the list is switched off meanwhile: the next picture must not wait for this one.
            dlinf = null;
            if (AssetBundleMan.s_inst)
                AssetBundleMan.s_inst.Unload(request);
            if (info.tex == null)
                dic.Remove(info.fn); // so that it can be asked for again
            else
                info.lln = (info.cnt > 0 ? lstDisp : lstDust).AddLast(info);
        }
        act(info.tex);
    }

    void Reduce()
    {
        if (lstDisp.Count + lstDust.Count <= maxcnt)
            return;
        while (lstDust.First is { } oldest && lstDisp.Count + lstDust.Count > maxcnt / 4)
        {
            lstDust.RemoveFirst();
            dic.Remove(oldest.Value.fn);
            oldest.Value.tex!.Release();
        }
    }

    static void Move(THInfo info, LinkedList<THInfo> to)
    {
        info.lln!.List!.Remove(info.lln);
        to.AddLast(info.lln);
    }
}
