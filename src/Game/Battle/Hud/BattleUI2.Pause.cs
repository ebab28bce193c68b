/*
 * Runs each dialog as a task that copies it from a template, polls it for an answer and destroys
 * it again. StartPause resets the shared state and disables the pause button, WaitForAnswer notes
 * what ended each wait, and EndPause marks the dialog as closed. Both dialogs share the same
 * fields, so only one may run at a time. A caller starts one, waits until IsPauseDialogOpening is
 * false and then reads GetPauseResult.
 */
using System.Collections;

namespace GlassTide;

// The pause dialog with its give-up confirmation, and the simpler one between the stages of a relay.
public partial class BattleUI2
{
    /// <summary>Results of the pause dialog. It stays 0 when the dialog is cancelled.</summary>
    public const int PauseGiveUp = 1, PauseResume = -1;

    const string RelayPauseKey = "RelayPauseButton", CaptureName = "pauseCaptureImage";
    /// <summary>
    /// The tween group that takes the caption away again, the counterpart of TweenGroup.In.
    /// </summary>
    const int HidePauseCaption = 2;

    static readonly Wait DialogOpening = Wait.Seconds(0.5), DialogClosing = Wait.Seconds(0.2);

    [Required] public Panel m_pauseDlgPanel = null!;
    [Required] public SceneObject m_pauseDlgItemsPrefab = null!, m_pauseDlgConfirmPrefab = null!, m_pauseDlgRelayPrefab = null!;

    /// <summary>The caption that shows while the player has hidden the dialog to look at the field.</summary>
    [Required] public SceneObject m_questPauseTelopPrefab = null!;

    /// <summary>
    /// Written only by the full pause dialog; after the relay's it is still 0, whichever button was
    /// pressed.
    /// </summary>
    int m_pauseResult;
    bool m_pauseDialogOpen, m_pauseDialogCancel;

    /// <summary>What ended the last <see cref="WaitForAnswer"/>.</summary>
    PauseInput pauseInput;

    enum PauseInput { Button, Cancel, BackKey }

    /// <param name="byAndroidBackKey">Makes no difference.</param>
    public void StartPauseDialog(bool byAndroidBackKey) => StartPause(UpdatePauseDialog());

    public void StartRelayPauseDialog(bool byAndroidBackKey) => StartPause(UpdateRelayPauseDialog());

    /// <summary>
    /// Final once the dialog is no longer open, and kept until the next one starts.
    /// </summary>
    public int GetPauseResult() => m_pauseResult;

    public bool IsPauseDialogOpening() => m_pauseDialogOpen;

    /// <summary>Closes an open pause dialog without a result. The pause button stays disabled.</summary>
    public void PauseDialogCancel() => m_pauseDialogCancel = true;

    /// <summary>A task that freezes the picture of the field behind the wave panel's content.</summary>
    public IEnumerator PauseCaptureOn()
    {
        var bridge = ADVBattle.s_inst!;
        yield return bridge.PauseCaptureStart();
        // Without a captured texture nothing is copied. The name is how PauseCaptureOff finds the
        // copy again.
        if (bridge.uiTex1)
            bridge.uiTex1.Owner.Copy(m_wavePanel.Owner).Name = CaptureName;
    }

    public void PauseCaptureOff()
    {
        ADVBattle.s_inst!.PauseCaptureEnd();
        m_wavePanel.Owner.Child(CaptureName)?.DestroyNow();
    }

    void StartPause(IEnumerator dialog)
    {
        m_pauseResult = 0;
        m_pauseDialogOpen = true;
        // A cancel left over from earlier would end the new dialog at its first wait.
        m_pauseDialogCancel = false;
        SetPauseButtonEnable(false);
        RefreshWaveCam();
        StartTask(dialog);
    }

    void EndPause()
    {
        m_pauseDialogOpen = false;
        RefreshWaveCam();
        // Relies on the last WaitForAnswer, so this must run after the dialog's final answer.
        if (pauseInput != PauseInput.Cancel)
            SetPauseButtonEnable(true);
    }

    IEnumerator UpdatePauseDialog()
    {
        // All three are created once and reused on each round of the loop, so they are destroyed
        // only after it ends.
        var items = CreateItemsDialog(m_pauseDlgItemsPrefab, m_pauseDlgPanel);
        var confirm = m_pauseDlgConfirmPrefab.Copy(m_pauseDlgPanel.Owner).Get<BattlePauseDlg_Confirm>()!;
        var caption = m_questPauseTelopPrefab.Copy(m_wavePanel.Owner);
        yield return AskUntilDecided(items, confirm, caption);
        yield return Wait.Seconds(0.1);
        items.Owner.Destroy();
        confirm.Owner.Destroy();
        caption.Destroy();
        EndPause();
    }

    /// <summary>Goes from the items dialog to the confirmation or the bare field and back, until there is a result or a cancel.</summary>
    IEnumerator AskUntilDecided(BattlePauseDlg_Items items, BattlePauseDlg_Confirm confirm, SceneObject caption)
    {
        while (true)
        {
            items.In();
            // Nothing is polled during the opening: a back key released in this half second is
            // missed, while a cancel stays in its flag and is seen afterwards.
            yield return DialogOpening;
            yield return WaitForAnswer(items);
            if (pauseInput == PauseInput.Cancel)
            {
                items.Out();
                yield return DialogClosing;
                yield break;
            }
            yield return DialogClosing;
            // The back key leaves the dialog's own result at 0, so it is turned into Resume here.
            int choice = pauseInput == PauseInput.BackKey ? BattlePauseDlg_Items.Resume : items.GetResult();
            items.Out();
            if (choice == BattlePauseDlg_Items.Resume)
            {
                yield return DialogClosing;
                m_pauseResult = PauseResume;
                yield break;
            }
            if (choice == BattlePauseDlg_Items.Hide)
            {
                yield return ShowField(caption);
                items.OnReturnPause();
                continue;
            }
            yield return AskToGiveUp(confirm);
            // pauseInput now tells how the confirmation ended. Declining or the back key starts
            // another round with the items dialog; a cancel leaves with the result still 0.
            if (m_pauseResult == PauseGiveUp || pauseInput == PauseInput.Cancel)
                yield break;
        }
    }

    IEnumerator AskToGiveUp(BattlePauseDlg_Confirm confirm)
    {
        confirm.In();
        yield return DialogOpening;
        yield return WaitForAnswer(confirm);
        yield return DialogClosing;
        confirm.Out();
        // Only the Yes button gives up; the back key counts as declining.
        if (pauseInput != PauseInput.Button || confirm.GetResult() != BattlePauseDlg_Confirm.Yes)
            yield break;
        yield return DialogClosing;
        m_pauseResult = PauseGiveUp;
    }

    IEnumerator ShowField(SceneObject caption)
    {
        // Taps are looked for only after this wait, so the one that hid the dialog does not end
        // the view at once. A cancel ends the view too, but its flag stays set for the next
        // WaitForAnswer.
        yield return DialogClosing;
        BUtil.PlayTweensInChildren(caption, TweenGroup.In);
        while (!TapWatcher.IsScreenTap() && !Input.WasReleased(Key.Escape) && !m_pauseDialogCancel)
            yield return null;
        BUtil.PlayTweensInChildren(caption, HidePauseCaption);
    }

    IEnumerator UpdateRelayPauseDialog()
    {
        // Held under its own key for the dialog's whole life, and released with the same key after
        // EndPause.
        BattleCtrl2.SetPauseKey(true, RelayPauseKey);
        var items = CreateItemsDialog(m_pauseDlgRelayPrefab, m_wavePanel);
        items.In();
        yield return DialogOpening;
        yield return WaitForAnswer(items);
        items.Out();
        yield return Wait.Seconds(0.4);
        items.Owner.Destroy();
        EndPause();
        BattleCtrl2.SetPauseKey(false, RelayPauseKey);
    }

    IEnumerator WaitForAnswer(BattlePauseDlg dialog)
    {
        while (dialog.GetResult() == 0 && !m_pauseDialogCancel && !Input.WasReleased(Key.Escape))
            yield return null;
        // If several arrive in the same frame, a button outranks a cancel, and a cancel outranks
        // the back key.
        pauseInput = dialog.GetResult() != 0 ? PauseInput.Button : m_pauseDialogCancel ? PauseInput.Cancel : PauseInput.BackKey;
    }

    static BattlePauseDlg_Items CreateItemsDialog(SceneObject template, Panel parent)
    {
        var items = template.Copy(parent.Owner).Get<BattlePauseDlg_Items>()!;
        // Needs a running battle. The counts are read once, and Init takes them by position:
        // presents stand between the UR and the rainbow cards.
        var drops = BattleCtrl2.s_inst!.m_rewardInterim;
        items.Init(drops.m_numCardN, drops.m_numCardR, drops.m_numCardSR, drops.m_numCardUR, drops.m_numPresent, drops.m_numCardRainbow,
            drops.m_numRelicN, drops.m_numRelicR, drops.m_numRelicSR, drops.m_numMedalZero, drops.m_numMedalSub);
        return items;
    }
}
