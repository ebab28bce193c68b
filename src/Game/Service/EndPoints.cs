using System.Collections;

namespace GlassTide;

/// <summary>
/// The operations of the game service. Screens build one, hand it to <see cref="ExCall"/> and get back what it left behind: a status,
/// 0 for success, and a text.
/// <list type="bullet">
/// <item>EndPoints.cs: one operation at a time</item>
/// <item>EndPoints.Masters.cs: the texts of the master tables</item>
/// <item>EndPoints.Decks.cs, EndPoints.DeckSave.cs: cards, characters and decks, and what is sent to save them</item>
/// <item>EndPoints.Versions.cs: the index of bundles and files</item>
/// <item>EndPoints.Log.cs: messages to the makers</item>
/// </list>
/// </summary>
public partial class EndPoints : Component
{
    public static EndPoints? s_inst;

    int m_StatusCode;
    string m_Text = "";
    bool bBlock;

    public int statusCode => m_StatusCode;
    public string text => m_Text;

    /// <summary>Names the player to game servers; empty before the login.</summary>
    public static string SessionKey { get; private set; } = "";

    /// <summary>Waits until no other operation runs, runs this one and tells <paramref name="act"/> its status and text.</summary>
    /// <param name="isCount">Moves the loading screen's progress on.</param>
    public IEnumerator ExCall(IEnumerator routine, Action<int, string>? act, bool isCount)
    {
        bool isAwaited = true;
        try
        {
            // On this object: what has begun is finished, and the next one let in, even if the screen that asked is gone.
            yield return StartTask(Run());
        }
        finally
        {
            isAwaited = false;
        }

        IEnumerator Run()
        {
            while (bBlock)
                yield return null;
            if (!isAwaited)
                yield break;
            bBlock = true;
            try
            {
                yield return routine;
                if (isAwaited)
                    act?.Invoke(m_StatusCode, m_Text);
            }
            finally
            {
                bBlock = false;
            }
            if (isCount && SceneLoader.s_inst)
                SceneLoader.s_inst.UpdateProgressPlus(1);
        }
    }

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }
}
