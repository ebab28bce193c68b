using System.Collections;

namespace GlassTide;

/// <summary>
/// The operations of the game service. Screens build one, hand it to <see cref="ExCall"/> and get back what it left behind: a status,
/// 0 for success, and a reply. Local operations answer from the saves, remote ones ask a game server; the runner does not know which.
/// <list type="bullet">
/// <item>EndPoints.cs: one operation at a time</item>
/// <item>EndPoints.Request.cs: the way of a request to a game server, with its error windows</item>
/// <item>EndPoints.Session.cs: who the player is, and the login</item>
/// <item>EndPoints.Log.cs: messages to the makers, requests of pages</item>
/// <item>EndPoints.Tutorial.cs: which tutorials are done</item>
/// <item>EndPoints.Versions.cs: whether all data is there, and the index of bundles and files</item>
/// <item>Remote/: the operations that a game server answers, a line each</item>
/// <item>Local/: the operations that are answered from shipped files and the saves</item>
/// </list>
/// </summary>
public partial class EndPoints : Component
{
    /// <summary>The status of an operation that the game itself could not or would not do.</summary>
    public const int Refused = 9999;

    public static EndPoints? s_inst;

    /// <summary>Address and own keys of the next request.</summary>
    internal static string m_RequestURL = "";
    internal static Json? m_RequestArgs;

    int m_StatusCode;
    string m_Text = "";
    Json m_Json = new();

    /// <summary>Operations draw a number and wait until it is called.</summary>
    int drawn, called;

    static EndPoints() => World.Resetting += () =>
    {
        api_get_master = new();
        Amend = null;
        m_RequestURL = "";
        m_RequestArgs = null;
        m_UUID = null;
        m_ORVANativeId = "";
        m_SessionKey = "";
    };

    public int statusCode => m_StatusCode;
    public string text => m_Text;

    /// <summary>
    /// Waits for the operations that were asked for before, runs this one and tells <paramref name="act"/> its status and text.
    /// An operation that runs through here must not wait for another that does: that one's turn never comes.
    /// </summary>
    /// <param name="isCount">Moves the loading screen's progress on.</param>
    public IEnumerator ExCall(IEnumerator routine, Action<int, string>? act, bool isCount) =>
        InTurn(routine, () => act?.Invoke(m_StatusCode, m_Text), isCount);

    /// <summary>Like <see cref="ExCall"/>, for operations that leave their reply as an object.</summary>
    public IEnumerator ExCall2(IEnumerator routine, Action<int, Json>? act, bool isCount) =>
        InTurn(routine, () => act?.Invoke(m_StatusCode, m_Json), isCount);

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
        RecallVisits();
        Encryption.Init();
    }

    protected override void OnStarted() => resetuuid();

    /// <summary>What a screen has asked for is done, even if the window closes meanwhile.</summary>
    protected override bool IsFinishing => called < drawn;

    IEnumerator InTurn(IEnumerator routine, Action tell, bool isCount)
    {
        bool isAwaited = true, isDone = false;
        try
        {
            // On this object: what has begun is finished, and the next one let in, even if the screen that asked is gone.
            yield return StartTask(Run());
            // Cut off by the restart of the game: the screen ends with its scene and must not go on as if it had an answer.
            while (!isDone)
                yield return null;
        }
        finally
        {
            isAwaited = false;
        }

        IEnumerator Run()
        {
            try
            {
                yield return new Turn(this, drawn++);
                if (!isAwaited)
                    yield break;
                // Local operations set no status: they must not inherit a failure.
                if (m_StatusCode != 0)
                    Answer(0, new Json());
                var operation = StartTask(routine);
                yield return operation;
                // Or the screen would take the reply of the operation before for a success.
                if (operation.HasFailed)
                    Refuse();
                isDone = true;
                if (isAwaited)
                    tell();
            }
            finally
            {
                called++;
            }
            if (isCount && SceneLoader.s_inst)
                SceneLoader.s_inst.UpdateProgressPlus(1);
        }
    }

    void Answer(int status, Json reply)
    {
        m_StatusCode = status;
        m_Text = reply.ToText();
        m_Json = reply;
    }

    /// <summary>Ends an operation the way a game server refuses one.</summary>
    internal void Refuse() => Answer(Refused, new Json { ["behavior_code"] = 0, ["status_code"] = Refused, ["verup_code"] = 0 });

    sealed class Turn(EndPoints service, int number) : IRequest
    {
        public bool IsDone => service.called == number;
    }
}
