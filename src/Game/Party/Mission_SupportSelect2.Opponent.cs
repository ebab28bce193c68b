/*
 * Shows the deck of a ranking opponent as a part of the ranking screen. The ranking screen's
 * message opens it; the deck comes from a stored reply, or from the server if none is stored. The
 * cells are first all emptied, then filled side by side, and only then does the whole screen move
 * from its parked place into view. From there the player goes on to the final check; a reply that
 * cannot be parsed sends the ranking screen a message to take over again.
 */
using System.Collections;
using System.Numerics;
using static GlassTide.chararoot;

namespace GlassTide;

public partial class Mission_SupportSelect2
{
    /// <summary>Only the scene <see cref="PvpScene"/> has these.</summary>
    public chararoot[] enemyDeck = [];

    public Label? enemyName, enemyLv, enemyTactics;
    public KeyNamePrefab? m_tacticsKeyNames;

    /// <summary>The ranking screen has put an opponent into <see cref="TeamInfo.s_selectSupport"/>, and covered itself.</summary>
    [Message]
    public void OnCallFromRankingDisp()
    {
        // Set first, because Look and Location depend on it.
        mode = ListMode.LM_PVPDECK;
        BindShortcuts();
        ShortCutCtrl.SetMissionPh(ShortCutCtrl.MissionPh.OpponentSel2);
        // The guide belongs to the ranking screen, which this list is a part of.
        StartTask(Open(initEnemyDeck(), Arrive(null)));
    }

    [Message]
    public void OnClickNext()
    {
        if (!CanAct)
            return;
        Mission_FinalCheck.s_FinalCheckMode = Mission_FinalCheck.FinalCheckMode.FCM_PVP;
        Mission_FinalCheck.s_FinalCheckFrom = Ranking.Scene;
        LeaveFor(Mission_FinalCheck.Scene);
    }

    IEnumerator initEnemyDeck()
    {
        while (Loader.IsFadeExec())
            yield return null;
        // A reply already held is used again without asking the server.
        if (string.IsNullOrEmpty(s_EnemyDeckJson))
            yield return Request(Service.opponent_confirm(Mission_Top2.s_selectQuest ?? "", TeamInfo.s_selectSupport), answer =>
            {
                ParamWatcher.SetData(answer);
                s_EnemyDeckJson = answer.ToText();
            });
        if (Json.Parse(s_EnemyDeckJson) is not { } reply)
        {
            ReturnToRanking();
            yield break;
        }
        // The reply may name fewer members than there are cells, so each cell starts as an empty,
        // silent slot.
        foreach (var (slot, cell) in enemyDeck.Index())
        {
            cell.Init(slot, slot, BaseKind.NoOpponent);
            cell.SetMark(slot);
            cell.SetOccupied(false);
            Silence(cell);
        }
        var deck = reply["vs_deck"];
        yield return Together(Entries(deck, "charas").Select(ShowOpponent));
        var tactics = BattleInfo2.GetNpcCmdType(Text(deck, "tactics"));
        // Tactics without an entry in the key names leave the label's text as it is.
        enemyTactics?.Text = m_tacticsKeyNames?.m_KeyNames.Find(entry => entry.key == $"{tactics}")?.name ?? enemyTactics.Text;
        enemyLv?.Text = JsonUtil.GetStringForce(deck, "deck_lv", "");
        enemyName?.Text = Text(reply["vs_player"], "nickname");
        m_Status.Reset();
        // Last, so that the player sees the deck complete.
        m_GUIRoot.LocalPosition = Vector3.Zero;
    }

    IEnumerator ShowOpponent(Json member, int index)
    {
        // Positions count from 1, so position 1 is cell 0. A missing position gives -2, finds no
        // cell and skips the member.
        if (enemyDeck.ElementAtOrDefault(JsonUtil.GetInt(member, "position", -1) - 1) is not { } cell)
            yield break;
        cell.Init(index, index, JsonUtil.GetInt(member, "is_tokusei") >= 1 ? BaseKind.OpponentWithTrait : BaseKind.Opponent);
        cell.SetOccupied(true);
        cell.m_pInfo = ReadPlayer(member);
        cell.ShowName(NameOf(cell.m_pInfo.pname));
        yield return cell.LoadPictures();
    }

    /// <summary>
    /// Undoes OnCallFromRankingDisp. The static mode is set along with the field, so that both
    /// agree.
    /// </summary>
    void ReturnToRanking()
    {
        ComeBack();
        mode = ListMode.LM_PVPLOAD;
        s_ListMode = mode;
        m_GUIRoot.LocalPosition = ParkedPlace;
        SceneObject.Find(Ranking.Scene)?.Send("OnClosePvpEnemySelect");
    }
}
