namespace GlassTide;

// A request waits, plays and ends, or ends without having played. Callbacks may ask for sounds and stop others, so no list is
// being walked while one runs.
public partial class VOXEMan
{
    /// <summary>Seconds between two starts, so that a burst is heard as single sounds, and after which a sound comes too late to be of use.</summary>
    const float StartGap = .06666f, LongestWait = 2;

    /// <summary>Those that wait and those that play, each in the order of starting.</summary>
    internal static readonly List<PlayInfo> lstReqPlayInfo = [], lstPlayInfo = [];

    /// <summary>Both together, by play id.</summary>
    static readonly Dictionary<string, PlayInfo> dicPlayInfo = [];

    float playwait;

    /// <summary>What goes round and round, and is not fading out.</summary>
    internal static IEnumerable<string> Music => lstPlayInfo.Where(request => request is { isLoop: true, IsStopping: false }).Select(request => request.rid);

    /// <summary>One request for a sound.</summary>
    public class PlayInfo(string rid, bool direct)
    {
        internal static int cnt;

        public readonly string id = $"{Clock.LocalNow.Ticks}-{cnt++}";

        /// <summary>The bank, or the file without its ending.</summary>
        public readonly string rid = rid;

        /// <summary>Whether it is streamed from a file.</summary>
        public readonly bool direct = direct;

        /// <summary>Null while it waits.</summary>
        public PlayingSound? sid;

        public Action? act;
        public float vol = 1, waittime;

        /// <summary>Known once it plays.</summary>
        public bool isLoop;

        /// <summary>The fetched file; null before, and for good if there is none.</summary>
        public string? path;

        public bool dled;

        internal bool IsStopping { get; set; }
        internal float Loudness => MathF.Max(vol, 0);

        /// <summary>A streamed request has a bank of its own, named after it.</summary>
        internal string BankId => direct ? id : rid;
    }

    static void Enqueue(PlayInfo request, bool top)
    {
        lstReqPlayInfo.Insert(top ? 0 : lstReqPlayInfo.Count, request);
        dicPlayInfo.Add(request.id, request);
        if (request.direct)
            EntryDL(request, top);
    }

    static void Reap()
    {
        while (lstPlayInfo.Find(request => !request.sid!.Sounding) is { } over)
            End(over);
    }

    void StartNext(float seconds)
    {
        if (playwait > 0)
        {
            playwait -= seconds;
            return;
        }
        foreach (var request in lstReqPlayInfo)
        {
            if (request is { direct: true, dled: true })
                RegisterStreamBank(request.rid, request.id, request.path, soundType.ETC);
            if (!entries.TryGetValue(request.BankId, out var bank))
                continue;
            lstReqPlayInfo.Remove(request);
            lstPlayInfo.Add(request);
            bank.refC++;
            request.isLoop = bank.m_isLoop;
            request.sid = Sounds.Play(bank.Sound, request.Loudness);
            isPlayAnyOne = true;
            playwait = StartGap;
            return;
        }
    }

    /// <summary>The current music waits as long as it takes.</summary>
    static void DropOverdue(float seconds)
    {
        foreach (var request in lstReqPlayInfo)
            if (request.id != bgmID)
                request.waittime += seconds;
        while (lstReqPlayInfo.Find(request => request.waittime > LongestWait) is { } overdue)
            End(overdue);
    }

    static void End(PlayInfo request)
    {
        if (!dicPlayInfo.Remove(request.id))
            return;
        if (request.id == bgmID)
            bgmID = null;
        if (lstPlayInfo.Remove(request))
        {
            UnregisterBank(request.BankId);
            if (request.direct)
                UnregisterBank(request.BankId);
        }
        lstReqPlayInfo.Remove(request);
        RemoveDL(request);
        request.act?.Invoke();
    }
}
