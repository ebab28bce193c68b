using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Opens each form of the message window by a button named after its text.</summary>
sealed class Messages : Component
{
    static readonly string[] Ids =
    [
        "player_id_copy", "card_sub_remove", "plv_info1", "tokusei_item_max",
        "battle_cont_4", "commutop_1", "steeple_return", "permission_confirm",
        "cache_clear", "Terms_of_service_0", "datacopy_exec", "card_expand_1",
        "sa_error_4041", "sa_error_0000", "bp_recover_steeple0", "remove_friend_0",
        "bp_recover_maxitem_0_1", "bp_recover_maxitem_battle_0", "commutop_1_2", "sa_error_strage",
    ];

    protected override void OnStarted()
    {
        var root = Owner.GetBelow<UiRoot>()!.Owner;
        for (int i = 0; i < Ids.Length; i++)
        {
            string id = Ids[i];
            var button = SceneFiles.Template("button")!.Copy(root);
            (button.Name, button.LocalPosition) = (id, new Vector3(-240 + i % 4 * 200, 170 - i / 4 * 70, 0));
            button.Get<Sprite>()!.Width = 190;
            var label = button.GetBelow<Label>()!;
            (label.Text, label.Size, label.Width, label.Height) = (id, 14, 170, 40);
            button.Get<Button>()!.Clicked = () => Show(id);
        }
    }

    [Message]
    void ShowLevel()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        (ParamWatcher.player!["nickname"], ParamWatcher.player["exp"]) = ("瀬名ミオ", 4200);
        ParamWatcher.DispPlayerLvInfo();
    }

    void Show(string id)
    {
        bool isError = id.StartsWith("sa_error", StringComparison.Ordinal);
        var data = isError ? ErrDlg.FindSAErr(id, 4041)! : MsgDlg.Find(id)!;
        if (id.StartsWith("bp_recover_maxitem", StringComparison.Ordinal))
        {
            MsgDlg.OpenBPRecover("", "", null, window => FillRows(window.Get<MsgDlgWindowBPRecover>()!, data), true);
            return;
        }
        data.m_message = GlassTide.Texts.Fill(data.m_message, 1350, 1050, 300, 12, 50);
        if (isError)
            ErrDlg.Open(data, null);
        else
            MsgDlg.Open(data, null, true);
        // Nobody else closes the one without buttons.
        if (data.m_button1.Length == 0)
            CallLater(nameof(CloseWindow), 2);
    }

    static void FillRows(MsgDlgWindowBPRecover window, MsgDlgCore.TextData data)
    {
        window.m_messageRootB!.Active = true;
        window.messageBPRecoverE = GlassTide.Texts.Fill(data.m_message, "2026年12月31日");
        window.messageBPRecoverE1 = GlassTide.Texts.Fill(data.m_button1, "1時間12分");
        window.messageBPRecoverE2 = GlassTide.Texts.Fill(data.m_button2, 12);
        window.messageBPRecoverE3 = GlassTide.Texts.Fill(data.m_button3, 11);
    }

    [Message] void CloseWindow() => MsgDlg.Close();
}
