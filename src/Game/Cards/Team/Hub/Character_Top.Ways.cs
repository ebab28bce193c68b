/*
 * Carries out the taps that leave the team menu. Go runs a plain exit if CanAct allows it, while
 * AfterTutorialStep also locks out further taps and, in a tutorial, saves the step before leaving.
 * Exits that give up the card list pass through Return, which notes the target in sname and has
 * the list close; returnPage then drops the team data and loads the target. GoToCardList instead
 * keeps the list and hands it the screen.
 */
using static GlassTide.CharacterCardPowUpGUI.CardPowUpMode;
using static GlassTide.CharacterCardSale.CardSaleMode;
using ListMode = GlassTide.Character_CardSelect.ListMode;

namespace GlassTide;

public partial class Character_Top
{
    /// <summary>A tap that leaves the menu is being handled, in a tutorial or not: other taps are ignored.</summary>
    bool isReturnTutorial;

    /// <summary>The scene to load once the card list has gone, or <see cref="CharacterPicker.Shortcut"/>.</summary>
    string sname = "";

    /// <summary>
    /// In a tutorial the deck screen gets its own current return scene back, so that stays as it
    /// was; otherwise it returns to this menu.
    /// </summary>
    [Message]
    public void OnClickMenberSelset() =>
        AfterTutorialStep(() => Leave(() => TeamMenu.OpenDeck(tutoProg == null ? Scene : Mission_SupportSelect2.s_characterReturnSceneName)));

    [Message] public void OnClickCardCat() => Go(() => TeamMenu.OpenPowerUp(CPM_POWERUP, Scene));

    [Message] public void OnClickCardPropertyUp() => Go(() => TeamMenu.OpenPowerUp(CPM_TOKUSEIUP, Scene));

    [Message] public void OnClickCardSubCat() => Go(() => TeamMenu.OpenPowerUp(CPM_SUB_POWERUP, Scene));

    [Message] public void OnClickCardSale() => Go(() => TeamMenu.OpenSale(CSM_SALE, Scene));

    [Message] public void OnClickCardSubSale() => Go(() => TeamMenu.OpenSale(CSM_SUB_EXCHANGE, Scene));

    [Message] public void OnClickCADEdit() => Go(TeamMenu.OpenBoosters);

    [Message] public void OnClickCardSubEdit() => GoToCardList(ListMode.LM_SUB_MAIN);

    [Message] public void OnClickCardDepotIn() => GoToCardList(ListMode.LM_DEPOTIN);

    [Message] public void OnClickCardDepotOut() => GoToCardList(ListMode.LM_DEPOTOUT);

    [Message] public void OnClickReturn() => AfterTutorialStep(() => Return(s_returnSceneName));

    [Message]
    public override void OnClickCP()
    {
        if (!CanAct || s_CharacterTopMode == CharacterTopMode.CTM_NONE)
            return;
        PrepareVisitToTalks(BackFromTalks);
        Return(MyPageV2Kicker.Scene);
    }

    /// <summary>The card list has torn itself down.</summary>
    [Message]
    public void returnPage(SceneObject? go)
    {
        go?.Destroy();
        TeamInfo.s_inst!.TeamInfoDelete();
        // An empty name, the default of s_returnSceneName, leads to the same place as the kicker's
        // name.
        if (sname == CharacterPicker.Shortcut)
            ShortCutCtrl.Jump();
        else if (sname is MyPageV2Kicker.Scene or "")
            Loader.GoMyPageKicker();
        else
            Scenes.Load(sname);
    }

    /// <summary>
    /// Makes no CanAct check of its own; CheckSC holds that condition.
    /// </summary>
    protected override void NotifySC() => Return(CharacterPicker.Shortcut);

    void Go(Action next)
    {
        if (CanAct)
            Leave(next);
    }

    /// <summary>During a tutorial step there is no card list, and nothing happens.</summary>
    void GoToCardList(ListMode mode)
    {
        if (!Character_CardSelect.s_inst)
            return;
        Go(() =>
        {
            Sub_Member.selectPersonaIDIndex = -1;
            Sub_Member.selectSubPersonaIDIndex = -1;
            // The medal panel is an additive scene of its own, so destroying the host would leave
            // it standing.
            Scenes.Unload(MedalScene);
            TeamMenu.HandOverToCardList(Owner, mode);
        });
    }

    void AfterTutorialStep(Action leave)
    {
        if (!CanAct)
            return;
        // Set only after the check above, because CanAct is false as long as this is true.
        isReturnTutorial = true;
        if (tutoProg == null)
            leave();
        else
            Tutorial.SaveAndCheckNext(leave);
    }

    void Return(string scene) => Leave(() =>
    {
        sname = scene;
        TeamMenu.CloseCardList(Owner, returnPage);
    });
}
