/*
 * Plays a draw as a state machine: ph names the current step, and StepShow runs at most one case a
 * call, staying put while that case's guard is false. BeginShow starts it at Cover, and CleanUp
 * brings it back to Idle. Work that ends in a callback parks the show in Waiting until the
 * callback picks the next phase. Cards are taken from list in order, with dropFXcount as the
 * cursor that PutIntoSlot advances, so cards of one rarity group must lie side by side there. A
 * skip leaves the card loop for the Skip phases, which store the rest behind a white flash.
 */
using System.Collections;
using ThumbType = GlassTide.Card.ThumbTypeClass.ThumbType;

namespace GlassTide;

// The presentation of a draw, a step a frame: the host's words, a cut-in for each group of rarities, the reveal of each card, the result.
public partial class GachaTopGUI
{
    /// <summary>
    /// Tween groups of the wipe. The phase entered after playing one waits until wipe.IsExec()
    /// turns false.
    /// </summary>
    const int WipeCover = 1, WipeUncover = 3;
    const float FlashTime = .0001f, FlashFadeTime = .5f;

    /// <summary>From the commonest to the rarest.</summary>
    static readonly RarityGroup[] RarityGroups = [new(0, "no", 10), new(4, "sr", 11), new(7, "lr", 12)];

    /// <summary>For developers: leave out the scripted lines, the reveal, or the whole presentation.</summary>
    public bool isScriptSkip, isGetEffectSkip, isEffectSkip;

    /// <summary>Covers the screen with the place of the draw.</summary>
    [Required] public TweenCtrl wipe = null!;

    /// <summary>Frames the host while the script before the draw runs.</summary>
    [Required] public SceneObject m_SideMask = null!;

    /// <summary>
    /// Holds the one card being revealed, until PutIntoSlot pops it and hangs it in the result.
    /// </summary>
    [Required] public CardGetDisp2 m_carddisp = null!;

    /// <summary>From the confirmation to the clean-up.</summary>
    bool isPlayEffect;

    /// <summary>
    /// The first two are set by callbacks of the opening script and of the draw's task; CallName
    /// waits for the one, CutIn and SetStage for the other. The last notes that a cut-in exists
    /// which EndCutIn has to destroy.
    /// </summary>
    bool isPreScriptDone, isPreActDone, hasDrawn, isPlayCutIn;

    /// <summary>The player has tapped the skip button.</summary>
    bool isSkip;

    /// <summary>The indices of the next card to reveal, and of the next new character.</summary>
    int dropFXcount, newcharacount;

    /// <summary>The tween group that places the first card after a cut-in.</summary>
    int posNo;

    /// <summary>
    /// A card runs from NextCard to StoreCard. Within a group the show then returns to NextCard;
    /// between groups it goes through CoverForNextGroup and back to CutIn.
    /// </summary>
    public enum Phase
    {
        Idle, Cover, Invite, Request, CallName, CutIn, Flash, SetStage, EndCutIn, FadeFlash, AwaitFlash, PrepareResult,
        NextCard, RevealCard, AwaitReveal, AwaitTap, HideCard, StoreCard, CoverForNextGroup,
        SkipFlash, SkipCards, SkipFadeFlash, SkipAwaitFlash,
        Uncover, Remark, AfterRemark, NewCharacter, Result, Farewell, CleanUp,

        /// <summary>A callback chooses the next phase.</summary>
        Waiting,
    }

    /// <summary>The rarities from <paramref name="Lowest"/> up to the next group share a cut-in.</summary>
    record RarityGroup(int Lowest, string CutIn, int PosNo);

    [NotAuthored] public Phase ph { get; private set; }

    /// <summary>
    /// Valid only while IsAllShown is false; past the last card the index is out of range.
    /// </summary>
    dropitem CurrentCard => list[dropFXcount];

    bool IsAllShown => dropFXcount >= list.Count;

    bool IsSingle => list.Count == 1;

    /// <summary>
    /// Both the loading of the pictures and the building of the slot cards use this, so the number
    /// of cards in list must not change in between.
    /// </summary>
    ThumbType ArtType => IsSingle ? ThumbType.FULL : ThumbType.MID;

    /// <summary>The card that was stored last was the last of its group.</summary>
    bool IsGroupDone => IsAllShown || GroupOf(CurrentCard) != GroupOf(list[dropFXcount - 1]);

    bool IsClosingScriptSkipped => isScriptSkip || isGetEffectSkip;

    /// <summary>
    /// The last group whose lowest rarity is not above the card's wins, so RarityGroups must stay
    /// in ascending order: a rarity of 5 passes 0 and 4 but not 7, and gets "sr".
    /// </summary>
    static RarityGroup GroupOf(dropitem card) => RarityGroups.LastOrDefault(group => (int)card.rea >= group.Lowest, RarityGroups[0]);

    void BeginShow()
    {
        isPlayEffect = true;
        isSkip = false;
        m_SheetOnBurner = false;
        ShortCutCtrl.SetActive(false);
        m_carddisp.ShowSkipButton(false);
        // An earlier draw may have left the areas untouchable, since leaving AwaitTap switches
        // them off.
        LetRevealTakeTaps(true);
        Enter(Phase.Cover);
    }

    void Enter(Phase next)
    {
        ph = next;
        Log.Phase(this, next.ToString());
    }

    /// <summary>Starts something and waits for its callback, which may come at once.</summary>
    void Await(Action<Action> start, Action then)
    {
        // Waiting must be entered before the start. A callback that comes at once would otherwise
        // have its phase overwritten by Waiting, and the show would hang.
        Enter(Phase.Waiting);
        start(then);
    }

    void Await(Action<Action> start, Phase next) => Await(start, () => Enter(next));

    void Await(IEnumerator task, Action then)
    {
        // The task itself knows no callback, so Run wraps it and reports once it has ended.
        Await(done => StartTask(Run(done)), then);

        IEnumerator Run(Action done)
        {
            yield return task;
            done();
        }
    }

    void StepShow()
    {
        switch (ph)
        {
            case Phase.Cover when isADVGachaInitDone:
                m_ADVGacha.SendGuideAway();
                PlayWipe(WipeCover, Phase.Invite);
                break;
            case Phase.Invite when !wipe.IsExec():
                Invite();
                break;
            case Phase.Request:
                // OnCardsKnown chooses the phase that follows, so nothing may be entered after the
                // task is started. The second callback only raises a flag and may come later.
                Enter(Phase.Waiting);
                StartTask(_Gacha(OnCardsKnown, () => isPreActDone = true));
                break;
            case Phase.CallName when isPreScriptDone:
                Await(done => m_ADVGacha.BeforGachaScript(false, m_selectedGachaID, done), OnNameCalled);
                break;
            // The flag stays up for the rest of the draw, so the cut-ins of later groups do not
            // wait here.
            case Phase.CutIn when isPreActDone:
                PlayCutIn();
                break;
            case Phase.Flash:
                m_ADVGacha.WhiteOut(FlashTime);
                Enter(Phase.SetStage);
                break;
            case Phase.SetStage when isPreActDone:
                SetStage();
                break;
            case Phase.EndCutIn when CASeqMan.IsResetEye():
                EndCutIn();
                Enter(Phase.FadeFlash);
                break;
            case Phase.FadeFlash:
                FadeFlash();
                break;
            case Phase.AwaitFlash when !m_ADVGacha.IsExecWipe():
                Enter(Phase.PrepareResult);
                break;
            case Phase.PrepareResult:
                PrepareResult();
                Enter(Phase.NextCard);
                break;

            // Must stand before the skip case: once the last card is stored, a skip has nothing
            // left to do and the result opens the usual way.
            case Phase.NextCard when IsAllShown:
                ShowResult();
                PlayWipe(WipeUncover, Phase.Uncover);
                break;
            // In RevealCard a card has been built but not stored; StoreRemainingCards puts it away
            // before it builds the others.
            case Phase.NextCard or Phase.RevealCard when isSkip:
                Enter(Phase.SkipFlash);
                break;
            case Phase.NextCard:
                Await(_GachaCard(CurrentCard), () => Enter(Phase.RevealCard));
                break;
            case Phase.RevealCard:
                m_carddisp.In();
                Enter(Phase.AwaitReveal);
                break;
            case Phase.AwaitReveal when !m_carddisp.IsExecTween():
                AskForTap();
                break;
            case Phase.AwaitTap when isSkip || m_carddisp.isClickBG:
                LetRevealTakeTaps(false);
                Enter(Phase.HideCard);
                break;
            case Phase.HideCard:
                m_carddisp.Out();
                PlayPrompt(TweenGroup.Out);
                Enter(Phase.StoreCard);
                break;
            // The card must have finished moving out before it is taken from the display and put
            // into its slot.
            case Phase.StoreCard when !m_carddisp.IsExecTween():
                m_carddisp.m_touch?.Active = false;
                m_carddisp.Off();
                Await(StoreHeldCard(), OnCardStored);
                break;
            case Phase.CoverForNextGroup when !wipe.IsExec():
                m_carddisp.Owner.Active = false;
                Enter(Phase.CutIn);
                break;

            case Phase.SkipFlash:
                m_ADVGacha.WhiteOut(FlashTime);
                Enter(Phase.SkipCards);
                break;
            case Phase.SkipCards:
                m_carddisp.ShowSkipButton(false);
                m_carddisp.Reset();
                Await(StoreRemainingCards(), () => Enter(Phase.SkipFadeFlash));
                break;
            // The result is set up while the screen is still white, so the change from the stage
            // is not seen.
            case Phase.SkipFadeFlash:
                ShowResult();
                m_ADVGacha.WhiteIn(FlashFadeTime);
                Enter(Phase.SkipAwaitFlash);
                break;
            case Phase.SkipAwaitFlash when !m_ADVGacha.IsExecWipe():
                Enter(IsClosingScriptSkipped ? Phase.AfterRemark : Phase.Remark);
                break;

            case Phase.Uncover when !wipe.IsExec():
                Enter(isScriptSkip ? Phase.AfterRemark : Phase.Remark);
                break;
            case Phase.Remark:
                Await(RemarkOnDraw(), () => Enter(Phase.AfterRemark));
                break;
            // A draw without cards has no result to tap away, so it leaves by itself.
            case Phase.AfterRemark when list.Count == 0:
                LeaveResult();
                break;
            case Phase.AfterRemark:
                wipe.Owner.Active = false;
                Enter(Phase.NewCharacter);
                break;
            // Comes round once for each new character, as AnnounceCharacter returns to this phase
            // with the counter raised.
            case Phase.NewCharacter when newcharacount < getCharas.Count:
                AnnounceCharacter();
                break;
            case Phase.NewCharacter:
                Enter(Phase.Result);
                break;
            case Phase.Result:
                WatchHeldCard();
                break;
            case Phase.Farewell:
                Await(done => m_ADVGacha.PostGachaScript(false, m_selectedGachaID, done), Phase.CleanUp);
                break;
            // CleanUp lays out the list and lets go of the sheet's banner, so it waits for the
            // updated list and for a displayed sheet to go out of sight.
            case Phase.CleanUp when isGachasUpdated && !(DisplayedSheet && GachaSheet.isDsplaySheet):
                CleanUp();
                break;
        }
    }

    void TakeShowTaps()
    {
        if (isClickBG && ph == Phase.Result)
            OnReleaseItem();
        // Cleared in every phase, so that a tap made before the result appears does not close it
        // later.
        isClickBG = false;
        // Kept until the show ends or a new one begins, so a tap during a card's reveal still
        // counts when the next check for it comes.
        isSkip |= m_carddisp.isClickSkip;
        m_carddisp.isClickSkip = false;
    }

    void PlayWipe(int group, Phase next)
    {
        wipe.Owner.Active = true;
        wipe.Play(group);
        Enter(next);
    }

    void Invite()
    {
        // The wipe covers the screen by now, so the list disappears unseen.
        m_List.Active = false;
        isPreScriptDone = false;
        isPreActDone = false;
        // Without the script its flag stays false, which does no harm because OnCardsKnown then
        // goes past CallName, the phase that waits for it.
        if (!isScriptSkip && !isGetEffectSkip && !isEffectSkip)
        {
            m_SideMask.Active = true;
            m_ADVGacha.PreGachaScript(false, m_selectedGachaID, () => isPreScriptDone = true);
        }
        Enter(Phase.Request);
    }

    void OnCardsKnown()
    {
        dropFXcount = 0;
        if (isEffectSkip || !hasDrawn)
            Enter(Phase.CleanUp);
        else if (isGetEffectSkip)
        {
            // With no characters left, NewCharacter passes straight on to Result; the raised skip
            // sends the first NextCard to the Skip phases.
            getCharas.Clear();
            isSkip = true;
            Enter(Phase.Flash);
        }
        else if (isScriptSkip)
            BeginCards();
        else
            Enter(Phase.CallName);
    }

    void OnNameCalled()
    {
        m_ADVGacha.DestGachaScript();
        BeginCards();
    }

    /// <summary>
    /// With no cards there is no group to pick a cut-in for, and FadeFlash has its own way out for
    /// an empty list.
    /// </summary>
    void BeginCards() => Enter(list.Count == 0 ? Phase.FadeFlash : Phase.CutIn);

    void PlayCutIn()
    {
        m_SideMask.Active = false;
        // Also reached after the last card, where CurrentCard would fail; NextCard then shows the
        // result.
        if (IsAllShown)
        {
            Enter(Phase.NextCard);
            return;
        }
        var group = GroupOf(CurrentCard);
        Await(done => m_ADVGacha.PlayCutIn(m_selectedGachaID, group.CutIn, done), () =>
        {
            isPlayCutIn = true;
            posNo = group.PosNo;
            Enter(Phase.Flash);
        });
    }

    /// <summary>Behind the white flash, the cut-in gives way to the empty stage of the reveal.</summary>
    void SetStage()
    {
        m_UICamera.Active = false;
        wipe.Owner.Active = false;
        CASeqMan.ResetEye();
        m_carddisp.Owner.Active = true;
        m_carddisp.Set1stPostion(posNo);
        m_carddisp.On1st();
        m_carddisp.m_touch?.Active = false;
        Enter(Phase.EndCutIn);
    }

    void EndCutIn()
    {
        // When the reveal is left out, Flash is entered without a cut-in and there is nothing to
        // destroy.
        if (isPlayCutIn)
            m_ADVGacha.DestCutIn();
        isPlayCutIn = false;
    }

    void FadeFlash()
    {
        // The stage is never used for an empty draw, so the view goes back to the screen's own
        // camera and the wipe opens on it.
        if (list.Count == 0)
        {
            m_ADVGacha.WhiteIn(FlashTime);
            m_carddisp.Owner.Active = false;
            m_UICamera.Active = true;
            PlayWipe(WipeUncover, Phase.Uncover);
        }
        else if (isGetEffectSkip)
            Enter(Phase.PrepareResult);
        else
        {
            // The branch above leaves the white in place on purpose of the skip that follows,
            // whose SkipFadeFlash takes it away; here it fades before the first card.
            m_ADVGacha.WhiteIn(FlashFadeTime);
            Enter(Phase.AwaitFlash);
        }
    }

    void AskForTap()
    {
        if (isSkip)
        {
            // The card is already in view, so it still leaves and is stored normally; the skip
            // takes effect at the next NextCard.
            Enter(Phase.HideCard);
            return;
        }
        LetRevealTakeTaps(true);
        m_carddisp.m_touch?.Active = true;
        PlayPrompt(TweenGroup.In);
        // Drops a tap made during the reveal, which would otherwise dismiss the card at once.
        m_carddisp.isClickBG = false;
        Enter(Phase.AwaitTap);
    }

    void LetRevealTakeTaps(bool takes)
    {
        // Inactive areas are included because the display may be switched off when a show begins.
        foreach (var area in m_carddisp.m_bg?.GetAllBelow<TouchArea>(inactiveToo: true) ?? [])
            area.Untouchable = !takes;
    }

    void PlayPrompt(int group)
    {
        if (m_carddisp.m_touch)
            BUtil.PlayTweensInChildren(m_carddisp.m_touch, group);
    }

    /// <summary>
    /// Runs after PutIntoSlot has moved the cursor on. With rarities 3, 3, 4 it returns to NextCard
    /// after the first card, and covers the screen after the second, as 3 is in "no" and 4 in "sr".
    /// </summary>
    void OnCardStored()
    {
        if (IsSingle)
        {
            m_carddisp.Owner.Active = false;
            // PlayCutIn finds all cards shown and plays nothing, but goes on to the result.
            Enter(Phase.CutIn);
        }
        else if (IsGroupDone && !isSkip)
        {
            m_UICamera.Active = true;
            PlayWipe(WipeCover, Phase.CoverForNextGroup);
        }
        else
            Enter(Phase.NextCard);
    }

    void AnnounceCharacter()
    {
        var (id, details) = getCharas[newcharacount];
        Await(CharaGetCtrl.Present(id, details), () =>
        {
            // Raised only when the presentation has ended, so the phase entered next looks at the
            // following character.
            newcharacount++;
            Enter(Phase.NewCharacter);
        });
    }

    void LeaveResult() => Enter(IsClosingScriptSkipped ? Phase.CleanUp : Phase.Farewell);

    void CleanUp()
    {
        m_ADVGacha.DestGachaScript();
        ClearResult();
        m_SideMask.Active = false;
        wipe.Owner.Active = false;
        m_List.Active = true;
        LayOutList();
        ShortCutCtrl.SetActive(true);
        // Cleared only here because the farewell script still needs the ID, and a sheet going out
        // of sight still needs its banner.
        m_selectedGachaID = "";
        m_selectSheetBanner = null;
        m_SheetOnBurner = true;
        isSkip = false;
        isPlayEffect = false;
        Enter(Phase.Idle);
        SendBannersToGuide();
        // A request that drew nothing also ends here, and must not complete the tutorial.
        if (hasDrawn && tutoProg != null)
            FinishTutorial();
    }
}
