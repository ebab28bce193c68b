using System.Collections;
using System.Numerics;
using static GlassTide.Ranking.RankingMode;

namespace GlassTide;

// The opponents of a duel. The party list joins the scene, hidden, and shows the deck of the chosen one.
public partial class Ranking
{
    const int DuelDeckCall = 3;

    /// <summary>The player's deck level, with which the rows compare their own.</summary>
    public static int s_DeckLevelNum;

    /// <summary>How far the list was scrolled when the player left it, from 0 to 1.</summary>
    public static Vector2 scrPos;

    [Required] public SceneObject OpponentRow = null!;
    [Required] public Label m_DeckLevel = null!;
    public string m_PVPBGMDataStr = "";

    /// <summary>The player comes back to the opponent whom he has chosen before.</summary>
    bool wasChosen;

    /// <summary>The player comes back to the list of an earlier visit.</summary>
    bool isKeptList;

    public void SaveScrPos() => scrPos = m_ListView.Part;

    /// <summary>Shows the deck of an opponent, or offers to recover BP if they do not suffice.</summary>
    public void ChooseOpponent(int userId)
    {
        if (!CanAct)
            return;
        if (ParamWatcher.player2.bp < Mission_Top2.s_selectBP)
        {
            OnClickBPRecover();
            return;
        }
        if (!SceneObject.Find(Mission_SupportSelect2.PvpObject))
            return;
        isItemSelect = true;
        VOXEMan.Play(ChoiceSound);
        Loader.FadeOut(FadeTime);
        TeamInfo.s_selectSupport = userId;
        Mission_SupportSelect2.s_EnemyDeckJson = null;
        SaveScrPos();
        ShowOpponentDeck();
    }

    [Message]
    public void OnClosePvpEnemySelect()
    {
        JoinShortcuts();
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.OpponentSel);
        Loader.FadeIn(FadeTime);
        isItemSelect = false;
    }

    static bool ListsOpponents(string? reply) => Json.Parse(reply) is { } list && list.Has("accounts") && list.Has("deck");

    static void ShowOpponentDeck()
    {
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_PVPDECK;
        SceneObject.Find(Mission_SupportSelect2.PvpObject)!.Send(nameof(Mission_SupportSelect2.OnCallFromRankingDisp));
    }

    /// <summary>Keeps the opponents for the way back; other lists are forgotten.</summary>
    void PutReplyAside()
    {
        if (mode.Kind == RM_PVP)
        {
            SaveScrPos();
            TeamInfo.s_supportjsontext = TeamInfo.jsontext;
        }
        TeamInfo.jsontext = null;
    }

    IEnumerator FetchOpponents(bool isUpdate)
    {
        string? kept = TeamInfo.s_supportjsontext;
        string? text = null;
        TeamInfo.s_supportjsontext = null;
        if (!wasChosen)
            Mission_SupportSelect2.s_EnemyDeckJson = null;
        if (ListsOpponents(kept))
            yield return ReloadDecks(kept!, DuelDeckCall, merged => text = merged);
        else if (wasChosen && ListsOpponents(TeamInfo.jsontext))
            text = TeamInfo.jsontext;
        isKeptList = text != null;
        if (!isKeptList)
            yield return Request(Service.opponent_list(Mission_Top2.s_selectQuest ?? ""), answer => text = answer.ToText());

        TeamInfo.jsontext = text;
        if (Json.Parse(text) is not { } reply)
            yield break;
        ParamWatcher.SetData(reply);
        accountsArray = Entries(reply, "accounts");
        s_DeckLevelNum = JsonUtil.GetInt(reply["deck"], "deck_lv");
        m_DeckLevel.Text = $"{s_DeckLevelNum}";
        isItemSelect = wasChosen || ShortCutCtrl.eventPh == ShortCutCtrl.MissionPh.OpponentSel2;
    }

    void AddOpponentRows()
    {
        foreach (var (index, account) in accountsArray.Index())
        {
            var row = AddRow<article_button_pvp>(OpponentRow, $"1{index:D11}");
            row.m_root = this;
            row.Init(account);
        }
    }

    /// <summary>A coroutine that loads the rows' cards and, beside them, the hidden party list.</summary>
    IEnumerator LoadDeckView()
    {
        const int CardsProgress = 80, ReadyProgress = 90;
        var rows = m_ListGrid.Owner.GetAllBelow<article_button_pvp>();
        int waiting = rows.Count;
        foreach (var row in rows)
            row.LoadImage(() =>
            {
                waiting--;
                Loader.UpdateProgressPlus(CardsProgress / rows.Count);
            });
        Mission_SupportSelect2.s_ListMode = Mission_SupportSelect2.ListMode.LM_PVPLOAD;
        yield return Scenes.LoadAdditive(Mission_SupportSelect2.PvpScene);
        var party = SceneObject.Find(Mission_SupportSelect2.PvpObject)!.Get<Mission_SupportSelect2>()!;
        while (waiting > 0 || !party.isPVPLOADInitDone)
            yield return null;
        Loader.UpdateProgress(ReadyProgress);
        if (isKeptList)
            m_ListView.MoveTo(scrPos);
        JoinShortcuts();
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.OpponentSel);
    }
}
