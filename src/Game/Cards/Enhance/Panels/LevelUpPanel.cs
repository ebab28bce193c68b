using System.Collections;

namespace GlassTide;

/// <summary>The base of the power-up screen's panels that buy one level with items: of a trait, and of a sub card.</summary>
public abstract class LevelUpPanel : Component
{
    [Required] public Label m_nowLv = null!, m_upLv = null!;

    /// <summary>Swallows all touches from a tap until the new level is shown.</summary>
    [Required] public SceneObject m_mask = null!;

    /// <summary>Plays group 1 after a success.</summary>
    public TweenCtrl2? m_execFX;

    /// <summary>Whether the screen is idle.</summary>
    public ShortCutCtrl.CheckFunc? checkSC;

    /// <summary>The id of the owned card.</summary>
    protected string _cID = "";

    public bool IsBusy => m_mask.Active;

    protected static EndPoints Service => EndPoints.s_inst!;

    protected void ShowLevels(int level, int maxLevel)
    {
        m_nowLv.Text = $"{level}";
        powup_result_root.ShowNextLevel(m_upLv, level, maxLevel);
    }

    /// <param name="grown">Gets the card after a success.</param>
    protected void Grow(IEnumerator operation, Action<TeamInfo.MemberCards> grown)
    {
        if (!IsBusy && checkSC?.Invoke() != false)
            StartTask(Request(operation, grown));
    }

    IEnumerator Request(IEnumerator operation, Action<TeamInfo.MemberCards> grown)
    {
        var reply = new ServiceReply();
        m_mask.Active = true;
        yield return reply.Of(operation);
        if (reply.Status == 0)
        {
            yield return OwnedCards.TakeGrowth(reply.Body, _cID, null);
            grown(TeamInfo.s_inst!.GetCardItem(_cID)!);
            CardSounds.Success();
            m_execFX?.Play(TweenGroup.In);
            while (m_execFX && m_execFX.IsExec())
                yield return null;
        }
        yield return ErrDlg.OpenSAErr(reply.Status);
        m_mask.Active = false;
    }
}
