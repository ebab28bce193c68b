/*
 * Takes presents out of the box and brings the screen in line with the server's answer. A pressed
 * row opens the detail dialog, whose yes passes one id to _ProcGet; OnClickAllGet passes the ids
 * of the selected tab without that step. _ProcGet then updates the list, fetches it again and
 * rebuilds the page. While a dialog is open or isProc is set, CanAct refuses further input, so one
 * run ends before the next begins.
 */
using System.Collections;

namespace GlassTide;

// Receiving one present or a whole tab, and the dialogs before and after it.
public partial class PresentBox
{
    [Required] public PresentBoxDialog m_DetailDialog = null!;
    [Required] public PresentBoxDialog2 m_CheckDialog = null!;

    /// <summary>In the summary: how many presents stayed in the box, because the player cannot hold more.</summary>
    [Required] public Label RestNotice = null!;

    /// <summary>Offers ways to make room for cards.</summary>
    [Required] public window_normal m_ImpossibleDialog = null!;

    readonly DialogSlot displayDialog = new();
    PresentButton? selectPresentButton;

    /// <summary>From the request that receives to the last popup after it.</summary>
    bool isProc;

    /// <summary>Something is left in the box, so closing the summary keeps the screen.</summary>
    bool m_allGetNotReturn;

    bool IsDialogOpen => displayDialog.IsBusy;

    /// <summary>For each character that came with one of its cards, the first such card.</summary>
    public static List<Present> CardsOfNewCharacters(List<Present> received) =>
    [
        .. received.Where(present => present.m_rewardType == RewardInfo.Type.Chara)
            .Select(character => received.Find(card =>
                card.m_rewardType == RewardInfo.Type.Card && PersonalityInfo.Find(card.m_rewardName)?.m_cid == character.m_rewardName))
            .OfType<Present>(),
    ];

    [Message]
    public void OnPressItem(SceneObject go)
    {
        if (!CanAct || go.Get<PresentButton>() is not { } row)
            return;
        // Kept beyond the dialog: the yes takes its id from this row, and _ProcGet later scrolls
        // to it.
        selectPresentButton = row;
        displayDialog.Show(m_DetailDialog.Owner);
        m_DetailDialog.Show(row);
        VOXEMan.Play("sys_window_open");
    }

    [Message]
    public void OnClickDetailDialogNo()
    {
        // CanAct would be false here because of the open dialog itself, so isProc alone is asked.
        if (!isProc)
            displayDialog.Hide();
    }

    [Message]
    public void OnClickDetailDialogYes()
    {
        if (isProc || !selectPresentButton)
            return;
        displayDialog.Hide();
        StartTask(_ProcGet([selectPresentButton.m_presentID], isAll: false));
    }

    [Message]
    public void OnClickAllGet()
    {
        if (CanAct && TabPresents is { Count: > 0 } presents)
            StartTask(_ProcGet([.. presents.OrderBy(present => present.Arrival).Select(present => present.m_id)], isAll: true));
    }

    [Message]
    public void OnClickCheckDialogYES()
    {
        // The summary opens before the list is fetched again. Until that run ends,
        // m_allGetNotReturn may still hold an earlier result, so the press is ignored.
        if (isProc)
            return;
        displayDialog.Hide();
        if (!m_allGetNotReturn)
            LeaveFor(MyPageV2Kicker.Scene);
    }

    [Message] public void OnClickImpossibleDialogEnforce() => Leave(() => Loader.GoCharacter_TopMain(Scene));

    [Message]
    public void OnClickImpossibleDialogExtend()
    {
        // ShopLoader reads this when the shop closes, and so leads back to the present box.
        ShopLoader.s_ShopLoaderFrom = Scene;
        LeaveFor(ShopLoader.Scene);
    }

    [Message] public void OnClickImpossibleDialogNo() => displayDialog.Hide();

    IEnumerator _ProcGet(int[] ids, bool isAll)
    {
        isProc = true;
        List<Present> received = [];
        int refused = 0;
        // Without an answer received stays empty: no summary and no popup follow, but the list is
        // still fetched and the page rebuilt.
        yield return Request(Service.giftboxopen(ids), reply =>
        {
            ParamWatcher.SetData(reply);
            var answered = ReadJsonPresents(reply);
            received = answered.FindAll(present => present.m_dropResult == RewardInfo.DropStatus.Get);
            refused = answered.Count - received.Count;
            var gone = received.Select(present => present.m_id).ToHashSet();
            m_presentList.RemoveAll(present => gone.Contains(present.m_id));
            // Holds the count down in case the fetch below gets no answer: 12 presents less 3
            // leave 9.
            presentCount = Math.Min(presentCount, m_presentList.Count);
        });

        var things = received.FindAll(present => present.m_rewardType != RewardInfo.Type.Chara);
        if (isAll && things.Count > 0)
        {
            displayDialog.Show(m_CheckDialog.Owner);
            m_CheckDialog.Show(Summarise(things));
            RestNotice.Text = refused > 0 ? $"持ちきれない{refused}件は、プレゼントに残っています" : "";
        }
        yield return FetchList();
        yield return BuildPage(m_currentPage);
        m_allGetNotReturn = m_presentList.Count > 0;
        // BuildPage has scrolled to the top and refilled the same row objects, so this row marks
        // the old place, whatever present it now shows.
        if (!isAll)
            KeepInView(selectPresentButton!);

        foreach (var card in CardsOfNewCharacters(received))
            yield return CharaGetCtrl.Present(card.m_rewardName, card.m_cardAdditionalInfo);
        isProc = false;
    }
}
