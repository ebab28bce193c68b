using System.Collections;

namespace GlassTide;

/// <summary>On the root of the title's template: brings in the name, then each further element, then the background.</summary>
public class TitlePlayer : Component
{
    [Required] public TweenCtrl m_title = null!, m_titleBG = null!;
    public TweenCtrl[] m_titleAdds = [];

    GameTask? sequence;

    public void fxStrat() => sequence = StartTask(Play([m_title, .. m_titleAdds, m_titleBG]));

    /// <summary>All but the background are there at once.</summary>
    public void fxSkip()
    {
        foreach (var element in m_titleAdds.Prepend(m_title))
            element.Play(TweenGroup.Held);
        sequence = StartTask(Play([m_titleBG]));
    }

    /// <summary>True until the last element has come, also in the frames between two of them.</summary>
    public bool isfxExec() => sequence is { IsDone: false };

    static IEnumerator Play(TweenCtrl[] elements)
    {
        foreach (var element in elements)
        {
            element.Play(TweenGroup.In);
            while (element.IsExec())
                yield return null;
        }
    }
}
