namespace GlassTide;

/// <summary>The window that offers BP for an item. Its four rows come in three layouts; whoever opens it switches one on.</summary>
public class MsgDlgWindowBPRecover : MsgDlgWindow
{
    [Required] public SceneObject m_messageRootE = null!, m_messageRootF = null!, m_messageRootB = null!;

    /// <summary>The rows of each layout from above.</summary>
    [Required] public Label[] m_messageBPRecoverE = [], m_messageBPRecoverF = [], m_messageBPRecoverB = [];

    [NotAuthored] public string? messageBPRecoverE { get => Row(0); set => SetRow(0, value); }
    [NotAuthored] public string? messageBPRecoverE1 { get => Row(1); set => SetRow(1, value); }
    [NotAuthored] public string? messageBPRecoverE2 { get => Row(2); set => SetRow(2, value); }
    [NotAuthored] public string? messageBPRecoverE3 { get => Row(3); set => SetRow(3, value); }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var root in (SceneObject[])[m_messageRootE, m_messageRootF, m_messageRootB!])
            root.Active = false;
    }

    string? Row(int index) =>
        m_messageRootE.Active ? m_messageBPRecoverE[index].Text
        : m_messageRootF.Active ? m_messageBPRecoverF[index].Text
        : m_messageRootB.Active ? m_messageBPRecoverB[index].Text
        : null;

    void SetRow(int index, string? text)
    {
        foreach (var rows in (Label[][])[m_messageBPRecoverE, m_messageBPRecoverF, m_messageBPRecoverB])
            rows[index].Text = text ?? "";
    }
}
