namespace GlassTide;

/// <summary>The title screen: a touch answers with a sound and tells which edition this is.</summary>
public sealed class TitleScreen : Component
{
    [Message]
    void OnTapStart()
    {
        VOXEMan.Play("sys_start");
        MsgDlg.OpenWithTitle(MsgDlgCore.WindowSize.M, LocalizationText.GetString("title")!, $"デスクトップ版\nバージョン {Device.Version}\n\n灯は、つけておきます。", "閉じる", null,
            bgOpen: true, escKeyEnable: true);
    }
}
