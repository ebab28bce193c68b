using System.Collections;

namespace GlassTide;

/// <summary>
/// Brings bundles to the screens: one at a time, in order of priority, and each only once however many ask for it. Who asked gets a
/// number at once and the container later, and gives the number back when he no longer needs the bundle.
/// </summary>
public class AssetBundleMan : Component
{
    const int HighestSeed = 16777215;

    public static AssetBundleMan? s_inst;

    /// <summary>Nothing is served meanwhile.</summary>
    [NotAuthored] public bool m_pause;

    readonly Dictionary<string, AssetBundleContainer> m_assetDic = [];
    readonly Dictionary<string, Request> m_requestDic = [];

    /// <summary>The first is being served.</summary>
    readonly LinkedList<Request> m_requestLst = new();

    int m_requestIdSeed;

    public class Request : IRequest
    {
        public string m_reqId = "", m_name = "";
        public Action<AssetBundleContainer?>? m_cb;
        public int m_prio;
        public State m_state;

        /// <summary>Given back by its owner.</summary>
        public bool m_destroy;

        public enum State { Wait, Loading, End }

        public bool IsEnd() => m_state == State.End;

        bool IRequest.IsDone => IsEnd() || m_destroy;
    }

    /// <param name="callback">Comes once, after this call, unless the request is given back before; a missing bundle's container is empty.</param>
    /// <param name="prio">The smaller goes first; voices have 100, all else 0.</param>
    public string Load(string? filename, Action<AssetBundleContainer?>? callback, int prio)
    {
        if (string.IsNullOrEmpty(filename))
        {
            callback?.Invoke(null);
            return "";
        }
        m_requestIdSeed = (m_requestIdSeed + 1) % HighestSeed;
        var request = new Request { m_reqId = $"{Clock.Frame}_{m_requestIdSeed}", m_name = filename, m_cb = callback, m_prio = prio };
        Queue(request);
        m_requestDic[request.m_reqId] = request;
        if (!m_assetDic.TryGetValue(filename, out var container))
        {
            m_assetDic[filename] = container = new SceneObject($"[{filename}] container", Owner).Add<AssetBundleContainer>();
            container.m_name = filename;
        }
        container.m_sema++;
        return request.m_reqId;
    }

    /// <summary>A coroutine that hands over the asset of the bundle of the same name, or null, and has given the bundle back by then.</summary>
    /// <remarks>A texture comes with one hold, which the receiver releases.</remarks>
    public static IEnumerator Download<T>(string fn, Action<T?>? func, int prio = 0) where T : class
    {
        var bundles = s_inst!;
        AssetBundleContainer? container = null;
        bool hasCome = false;
        T? asset = null;
        string request = Ask();
        try
        {
            while (!hasCome && bundles)
            {
                yield return bundles.FindRequest(request);
                // After UnloadAll it would never be served.
                if (!hasCome && bundles)
                    request = Ask();
            }
            if (container)
            {
                yield return container.LoadAsset<T>(fn);
                asset = container.AssetObj as T;
            }
        }
        finally
        {
            bundles.Unload(request);
        }
        func?.Invoke(asset);

        string Ask() => bundles.Load(fn, delivered => (container, hasCome) = (delivered, true), prio);
    }

    /// <summary>Begins to read a shipped bundle that is about to be requested, beside the others, so that its turn in the queue is short.</summary>
    /// <param name="withAll">Decodes all that it holds: see <see cref="Bundle.ReadAhead"/>.</param>
    public static void ReadAhead(string? name, bool withAll = false)
    {
        if (string.IsNullOrEmpty(name) || s_inst!.FindAsset(name))
            return;
        if (SafePath.Below(NetworkConfig.LocalSAPath, "AssetBundles/" + Bundle.FileName(name)) is { } file && File.Exists(file))
            Bundle.ReadAhead(file, withAll);
    }

    /// <summary>Gives a request back; true when nobody else holds its bundle. A second time changes nothing, so a request may have two owners.</summary>
    public bool Unload(string? reqId)
    {
        if (string.IsNullOrEmpty(reqId))
            return false;
        if (FindRequest(reqId) is not { m_destroy: false } request)
            return true;
        request.m_destroy = true;
        if (FindAsset(request.m_name) is not { } container)
            return true;
        container.m_sema = Math.Max(0, container.m_sema - 1);
        return container.m_sema == 0;
    }

    /// <summary>True when nobody else holds any of them.</summary>
    public bool UnloadArray(string[]? reqIds)
    {
        bool areFree = reqIds is { Length: > 0 };
        foreach (string id in reqIds ?? [])
            areFree &= Unload(id);
        return areFree;
    }

    public void UnloadAll()
    {
        foreach (var container in m_assetDic.Values)
            container.m_sema = 0;
        foreach (var request in m_requestDic.Values)
            request.m_destroy = true;
    }

    public void Pause(bool flg) => m_pause = flg;

    /// <summary>1 when it is served, 0 before, -1 for an unknown one.</summary>
    public int CheckRequestEnd(string reqId) => FindRequest(reqId) is { } request ? request.IsEnd() ? 1 : 0 : -1;

    public AssetBundleContainer? FindAsset(string assetName) => m_assetDic.GetValueOrDefault(assetName);
    public Request? FindRequest(string reqId) => m_requestDic.GetValueOrDefault(reqId);

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    /// <summary>After everybody's turn: what was asked for in this frame is on its way, who gave back and who asked anew have met.</summary>
    protected override void OnLateUpdate()
    {
        Advance();
        foreach (var (name, container) in m_assetDic)
            if (container.m_sema == 0)
            {
                m_assetDic.Remove(name);
                container.UnloadAsset();
                container.Owner.Destroy();
            }
        foreach (var (id, request) in m_requestDic)
            if (request is { m_destroy: true, m_state: not Request.State.Loading })
                m_requestDic.Remove(id);
    }

    /// <summary>Whoever still waits goes on without.</summary>
    protected override void OnDestroyed() => UnloadAll();

    /// <summary>One request leaves the queue in a frame, and the next one's load begins.</summary>
    void Advance()
    {
        if (m_pause || m_requestLst.First?.Value is { m_state: Request.State.Loading })
            return;
        bool hasLeft = m_requestLst.First?.Value is { m_destroy: true } or { m_state: Request.State.End };
        if (hasLeft)
            m_requestLst.RemoveFirst();
        if (m_requestLst.First?.Value is not { m_destroy: false } next)
            return;
        if (FindAsset(next.m_name) is not { m_data.IsClosed: false } container)
            StartTask(LoadCor(next));
        else if (!hasLeft)
        {
            m_requestLst.RemoveFirst();
            Serve(next, container);
        }
    }

    /// <summary>Behind all of the same priority, but never before the first, which may be on its way.</summary>
    void Queue(Request request)
    {
        var before = m_requestLst.Last;
        while (before != m_requestLst.First && request.m_prio < before!.Value.m_prio)
            before = before.Previous;
        if (before == null)
            m_requestLst.AddFirst(request);
        else
            m_requestLst.AddAfter(before, request);
    }

    IEnumerator LoadCor(Request request)
    {
        request.m_state = Request.State.Loading;
        try
        {
            var loader = SceneLoader.s_inst!;
            // The icon of an earlier request may still be fading, which is no reason to hold the queue up.
            bool isConnecting = !loader.IsConnectingIconOn();
            loader.StartTask(loader.ConnectingIconDispCor(() => isConnecting = false));
            yield return loader.StartTask(loader.LoadAssetBundle(request.m_name, false));
            var bundle = loader.loadedAssetBundle;
            loader.ConnectingIconSetTerm(true);
            while (isConnecting && loader.IsConnectingIconOn())
                yield return null;
            if (request.m_destroy || FindAsset(request.m_name) is not { } container)
                bundle?.Close();
            else
            {
                container.m_data = bundle;
                Serve(request, container);
            }
        }
        finally
        {
            request.m_state = Request.State.End;
        }
    }

    static void Serve(Request request, AssetBundleContainer container)
    {
        request.m_state = Request.State.End;
        var callback = request.m_cb;
        request.m_cb = null;
        callback?.Invoke(container);
    }
}
