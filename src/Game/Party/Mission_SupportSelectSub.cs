namespace GlassTide;

/// <summary>Passes the answers of the card list and the card detail on to the party list. They find its object by the name of this class.</summary>
public class Mission_SupportSelectSub : Component
{
    [Required] public SceneObject m_root = null!;

    [Message] public void ReturnFromCardSelectOK() => m_root.Send(nameof(ReturnFromCardSelectOK));
    [Message] public void ReturnFromCardSelectNO() => m_root.Send(nameof(ReturnFromCardSelectNO));
    [Message] public void ReturnFromCardSelectSC() => m_root.Send(nameof(ReturnFromCardSelectSC));
    [Message] public void OnCloseCardDetail(SceneObject? go) => m_root.Send(nameof(OnCloseCardDetail), go);
    [Message] public void OnCloseCardDetailSC(SceneObject? go) => m_root.Send(nameof(OnCloseCardDetailSC));
}
