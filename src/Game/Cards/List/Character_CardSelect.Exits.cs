/*
 * Handles the ways out of the list: OK, return, the shortcut menu and a host that wants it gone.
 * Leave locks the list and covers the screen; behind the cover the choice is either handed to the
 * member, the booster slot or the helper screen, or taken back by DropChoice. returnFromCardSelect
 * and returnFromCardSelectSC then settle the locks, hide the list and report by message or by
 * loading a scene, while the collection goes through returnDestroy instead.
 */
using static GlassTide.Character_CardSelect.ListMode;
using static GlassTide.Character_TopDumy;
using static GlassTide.TeamInfo;
using PartyMode = GlassTide.Mission_SupportSelect2.ListMode;

namespace GlassTide;

public partial class Character_CardSelect
{
    /// <summary>The object of the party list that hears the answers, and its scene.</summary>
    const string PartyList = "Mission_SupportSelectSub";

    const string CharaDetail = nameof(Character_CharaDetail2);

    /// <summary>A further check of the power-up or sale screen before the shortcut menu may open.</summary>
    public ShortCutCtrl.CheckFunc? checkSC_ex;

    /// <summary>From a command that leaves the list until it is opened again.</summary>
    bool isLeaving;

    /// <summary>No command works now: a flow runs, a window is open over the list, it is being rebuilt, or it is being left.</summary>
    public bool IsBusy => isProc || isOpenCardSort || m_fadeMask.Active || isLeaving;

    bool CanReturn => IsShown && !IsBusy && !CardDetailLink.CoversList && !MsgDlg.IsBgOpening();

    /// <summary>
    /// Unlike CanReturn, this refuses during the tutorial, but does not ask
    /// CardDetailLink.CoversList. A null checkSC_ex counts as consent.
    /// </summary>
    public bool CheckSC() => IsShown && tutoProg == null && !MsgDlg.IsBgOpening() && !IsBusy && (checkSC_ex?.Invoke() ?? true);

    /// <summary>The player chose another screen in the shortcut menu.</summary>
    public void NotifySC() => Leave(() =>
    {
        DropChoice();
        ForgetChoice();
        returnFromCardSelectSC();
    });

    [Message]
    public void OnClickOK()
    {
        if (IsBusy)
            return;
        // Only the two depot modes and the picking for a slot answer to OK here; elsewhere the
        // press does nothing. The depot move starts without Leave, so the screen is not covered
        // yet.
        if (s_ListMode is LM_DEPOTIN or LM_DEPOTOUT)
            StartTask(ConfirmDepotMove());
        else if (Picking == Picks.ForSlot)
            Leave(Accept);
    }

    [Message]
    public void OnClickReturn()
    {
        if (CanReturn)
            Leave(Cancel);
    }

    /// <summary>Hides the list and reports to the screen that opened it.</summary>
    public void returnFromCardSelect(bool isOK)
    {
        ForgetChoice();
        if (IsCollection)
        {
            returnDestroy(mCardCollectionScr!.Owner);
            return;
        }
        // Copied because SettleLocks decides when the callback runs, and the static s_ListMode
        // could have changed by then.
        var mode = s_ListMode;
        SettleLocks(() =>
        {
            Hide();
            Report(mode, isOK);
        });
    }

    /// <summary>A host wants the list gone. It gets "returnPage" with the list's object, and destroys that.</summary>
    [Message]
    public void returnDestroy(SceneObject go)
    {
        isCardUpdateOK = false;
        if (Character_CardDetail.SelectIDInfo.inst is { IsDestroyed: false } detail)
            detail.Owner.Destroy();
        go.Send("returnPage", Owner);
    }

    void JoinShortcuts() => ShortCutCtrl.SetUp(ShortCutCtrl.Location.LastLocation, CheckSC, NotifySC);

    /// <summary>Covers the screen, then goes on.</summary>
    void Leave(Action next)
    {
        // Set before the fade starts, so that IsBusy refuses a second press while the screen is
        // being covered. The callback is handed over before FadeOut, so that the fade cannot end
        // without it.
        isLeaving = true;
        isCardUpdateOK = false;
        Loader.SetFadeCallBack(next);
        Loader.FadeOut(FadeTime);
    }

    void Accept()
    {
        if (s_ListMode == LM_SUB_NORMAL)
        {
            Sub_Member.selectSubPersonaIDIndex = checkIndex;
            StartTask(_returnSubMember(isReturn: false));
            return;
        }
        // Looked up first, while checkIndex still holds the choice that ForgetChoice is about to
        // drop. Null stands for no card.
        var chosen = Team.GetCardItem(checkIndex);
        ForgetChoice();
        if (IsDeckMode)
            AcceptDeckCard(chosen);
        else if (s_ListMode == LM_BOOSTERDECK)
            AcceptBooster(chosen);
        else
        {
            Sub_Member.initSelectSubPersonaIDIndex(true);
            Sub_Member.s_isEdit = true;
            Scenes.LoadAdditive(Sub_Member.Scene);
        }
    }

    void AcceptDeckCard(MemberCards? card)
    {
        bool isFromDeck = s_ListMode is LM_NORMAL or LM_HOMENORMAL;
        // From the character list, a member with an empty slot gets only a new default card; the
        // slot itself is written only from a deck or where it already holds a card. Without a card
        // nothing changes.
        if (card != null && EditedMember is { } member)
            GiveCard(member, card, intoSlot: isFromDeck || !string.IsNullOrEmpty(member.Card));
        SetPartyMode();
        if (tutoProg != null && isFromDeck)
            Tutorial.SaveAndCheckNext(static () => Scenes.Load(Mission_SupportSelect2.Scene));
        else
            returnFromCardSelect(true);
    }

    /// <summary>The card also becomes the character's default card, in all decks.</summary>
    static void GiveCard(TeamMembers member, MemberCards card, bool intoSlot)
    {
        if (intoSlot)
        {
            member.MemberCards[0].ID = card.ID;
            member.MemberCards[0].index = card.No;
        }
        // Kept before the loop, which also changes member itself. With default A in two decks and
        // B chosen, the second entry must still be compared with A; against member.defID it would
        // no longer match. Entries of the character with another default stay as they are.
        string? former = member.defID;
        foreach (var same in Team.m_TeamMembers.Where(other => other.ID == member.ID && other.defID == former))
        {
            same.defID = card.ID;
            same.defIndex = card.No;
        }
    }

    void AcceptBooster(MemberCards? card)
    {
        if (SceneObject.Find(CharaDetail) is { } receiver && m_boosterParam is { } slot
            && Team.m_TeamMembers.ElementAtOrDefault(slot.m_teamMemberIndex) is { } member)
        {
            // Without a card a blank Persona is stored at the slot's position. If the detail
            // screen or the member is not found, nothing is stored, and the list still closes.
            var booster = card == null ? new BoosterDeck.Persona() : new BoosterDeck.Persona
            {
                m_persona_id = card.ID,
                m_mst_persona_id = card.name,
                m_exp = card.Exp,
                m_spd_exp = card.SpedExp,
                m_skill_exp = card.SkilExp,
                m_max_lv = card.MaxLevel,
            };
            booster.m_position = slot.m_position;
            BoosterDeck.SetPersona(member.ID, booster);
            receiver.Send("ReturnFromBoosterCardSelect", new Character_CharaDetail2.BoosterCardSelectResult
            {
                m_mst_chara_id = member.ID,
                m_position = slot.m_position,
                m_persona_id = booster.m_persona_id,
            });
        }
        // The answer has been sent above; with true, Report sends no second one for
        // LM_BOOSTERDECK.
        returnFromCardSelect(true);
    }

    void Cancel()
    {
        CardFilter.Unload();
        DropChoice();
        if (s_ListMode == LM_DEPOTOUT)
            StartTask(_ReturnDepotOut(isOK: false));
        else if (s_ListMode == LM_SUB_NORMAL)
            StartTask(_returnSubMember(isReturn: true));
        else
            returnFromCardSelect(false);
    }

    /// <summary>Puts back all that the visit has changed without an OK.</summary>
    void DropChoice()
    {
        ClearInfoPanels();
        RestoreSelectedCards();
        SetPartyMode();
        CloseDepot();
    }

    /// <summary>
    /// Other modes assign the present value again, so nothing changes. It must run while s_ListMode
    /// still names the mode of this visit.
    /// </summary>
    static void SetPartyMode() => Mission_SupportSelect2.s_ListMode = s_ListMode switch
    {
        LM_NORMAL => PartyMode.LM_DECK_LATER,
        LM_FROMCHARALIST => PartyMode.LM_CHARALIST,
        LM_HOMENORMAL => PartyMode.LM_HOME_DECK_LATER,
        LM_FROMHOMECHARALIST => PartyMode.LM_HOME_CHARALIST,
        _ => Mission_SupportSelect2.s_ListMode,
    };

    /// <summary>
    /// Modes without a case are not reported here. Where the receiver is not found, the message is
    /// skipped.
    /// </summary>
    static void Report(ListMode mode, bool isOK)
    {
        switch (mode)
        {
            case LM_NORMAL or LM_FROMCHARALIST or LM_HOMENORMAL or LM_FROMHOMECHARALIST:
                SceneObject.Find(PartyList)?.Send(isOK ? "ReturnFromCardSelectOK" : "ReturnFromCardSelectNO");
                break;
            case LM_BOOSTERDECK when !isOK:
                SceneObject.Find(CharaDetail)?.Send("ReturnFromBoosterCardSelect", new Character_CharaDetail2.BoosterCardSelectResult { m_cancel = true });
                break;
            case LM_DEPOTIN or LM_DEPOTOUT:
                Loader.GoCharacterDepot_Top(Character_Top.s_returnSceneName);
                break;
            case LM_SUB_MAIN:
                Loader.GoCharacter_TopSub(Character_Top.s_returnSceneName);
                break;
        }
    }

    void returnFromCardSelectSC()
    {
        if (IsCollection)
        {
            mCardCollectionScr!.bShortCut = true;
            returnDestroy(mCardCollectionScr.Owner);
            return;
        }
        SettleLocks(() =>
        {
            Hide();
            ReportShortcut();
        });
    }

    static void ReportShortcut()
    {
        const string Message = "ReturnFromCardSelectSC";
        bool editsSubCards = s_ListMode is LM_SUB_MAIN or LM_SUB_NORMAL;
        if (editsSubCards || IsDepotOut || s_ListMode is LM_DEPOTIN or LM_DEPOTINSELECTEDONLY)
        {
            s_characterTopDumyMode = editsSubCards ? CharacterTopDumyMode.CTD_RETURN_SC2 : CharacterTopDumyMode.CTD_RETURN_SC;
            Scenes.Load(Character_TopDumy.Scene);
            return;
        }
        // Power-up and sale both hear the message if they are present. Of the last two only one
        // does: the party list is looked up only where there is no detail screen.
        SceneObject.Find(CharacterCardPowUpGUI.ObjectName)?.Send(Message);
        SceneObject.Find(CharacterCardSale.ObjectName)?.Send(Message);
        (SceneObject.Find(CharaDetail) ?? SceneObject.Find(PartyList))?.Send(Message);
    }
}
