namespace GlassTide;

/// <summary>
/// A cell of a place in the final check. Each place has two: a <see cref="MemberFrame"/> behind the model and <see cref="MemberMarks"/>
/// before it.
/// </summary>
public abstract class chara_data : Component
{
    /// <summary>Shown outside tours.</summary>
    [Required] public SceneObject m_normal_root = null!;

    /// <summary>Shown while somebody stands here.</summary>
    [Required] public SceneObject Occupied = null!;

    /// <summary>Null for an empty place.</summary>
    public DeckMember? Member { get; private set; }

    public virtual void _SetGraphPara(DeckMember member)
    {
        Member = member;
        Occupied.Active = true;
        ShowChosen(false);
    }

    public virtual void _PreResetGraphPara()
    {
        Member = null;
        Occupied.Active = false;
    }

    /// <summary>Shows whether this member's trait is the chosen one.</summary>
    public abstract void ShowChosen(bool isChosen);

    protected override void OnStarted() => m_normal_root.Active = !Mission_FinalCheck.IsTour;
}
