/*
 * Builds what the screen shows of the current deck and judges whether it may start. The coroutine
 * _initSub does this on opening and after each turn of the deck: it clears the places, sets the
 * two condition flags, fills the cells, then loads models and trait icons side by side. The start
 * button, the trait buttons and OnClickGo depend on those flags. SendDeckToGuide turns them into a
 * code for the guide's script, so it must run after _initSub. Places and cells are indexed by a
 * member's position less one.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide;

// Shows a deck: models, cells, whether it may start, and what the guide says about it.
public partial class Mission_FinalCheck
{
    /// <summary>How far the four places move to the right when the support's is gone.</summary>
    const float CentringShift = 112;

    /// <summary>By position, the support's last: where the model stands, the cell before it and the cell behind it.</summary>
    [Required] public SceneObject[] m_SDCHPostions = [];
    [Required] public MemberMarks[] m_Graphs = [];
    [Required] public MemberFrame[] m_GraphBGs = [];

    [Required] public Camera m_SDCamera = null!;
    [Required] public Sprite m_GoImage = null!;

    /// <summary>Runs over the start button while it can be used.</summary>
    [Required] public SceneObject GoGlint = null!;

    [Required] public Label m_deckLv = null!, m_deckLvEnemy = null!;
    [Required] public SceneObject m_strongMark = null!;
    [Required] public KeyNamePrefab m_tacticsKeyNames = null!;

    /// <summary>
    /// The models now standing in the places. ClearPlaces gives them back to the holder before
    /// another deck's are loaded.
    /// </summary>
    readonly List<CModelHolder.SDModelInfo> models = [];

    /// <summary>The deck keeps the event's rules; it has members, and none of them is away.</summary>
    bool isConditionOK = true, isTourConditionOK = true;

    /// <summary>What the guide's script is told about the deck.</summary>
    enum Readiness { BreaksRule, Ready, Unavailable, TeamAway, TeamEmpty }

    /// <summary>
    /// The offset skips the decks that cannot be chosen here: on a tour with 5 battle decks, deckNo
    /// 1 is read at index 6. Null if there is no such deck.
    /// </summary>
    Json? ShownDeck => decksArray.ElementAtOrDefault(deckNo + _deckCount);

    IEnumerable<chara_data> AllCells => [.. m_Graphs, .. m_GraphBGs];

    /// <summary>
    /// To be called once per screen, since the shift is added to the current position and a second
    /// call would move the rows by another 112.
    /// </summary>
    void RemoveSupportPlace()
    {
        m_SDCHPostions[^1].Active = false;
        m_Graphs[^1].Owner.Active = false;
        m_GraphBGs[^1].Owner.Active = false;
        foreach (var row in m_pvpPostion)
            row.LocalPosition += new Vector3(CentringShift, 0, 0);
    }

    IEnumerator _initSub()
    {
        deckSelectSwitch();
        ClearPlaces();
        if (IsDuel)
            ShowDuelHead();
        // Where decks take turns, the rules and the verdict cover all of them, while only the
        // shown deck gets cells and models. Members whose card is not found are left out of both
        // lists.
        var fighting = IsMultiDeck ? MakeAllDeckCharas() : Entries(ShownDeck, "charas");
        var everybody = DeckMember.Placed(fighting).FindAll(member => member.Card != null);
        var shown = DeckMember.Placed(Entries(ShownDeck, "charas")).FindAll(member => member.Card != null);
        var support = FindSupport();
        // Must be set before FillCells, because the frames compare the support's level with it:
        // with a best of 60, a support of level 70 shows 60. An empty deck gives -1. While a later
        // deck is on show, the first deck's value stays.
        if (IsMainDeck)
            deckMaxLv = shown.Select(member => member.Level).DefaultIfEmpty(-1).Max();
        // Applies to battles as well as tours. Both flags are needed below, by FillCells and
        // RestoreTraitChoice.
        isTourConditionOK = everybody.Count > 0 && !everybody.Exists(member => member.IsLocked);
        isConditionOK = rules.GetConditionDeckNo(fighting);

        // Joins only now, so the support neither raises its own level cap nor counts in the
        // verdict.
        if (support != null)
            shown.Add(support);
        foreach (var member in shown)
            FillCells(member, fighting);
        // The model holder loads them one after the other, while the trait's icons load beside them. Reading takes longest: that is begun for all.
        foreach (string? id in shown.Select(member => member.ModelId(IsTour)).Distinct())
            if (id != null && !CModelHolder.s_inst!.IsExistSD(id))
                AssetBundleMan.ReadAhead(id);
        // Each load is only started here and is awaited after the icons, so neither kind holds up
        // the other.
        var loads = shown.ConvertAll(member => StartTask(_SetCharaOnTransform2(member.ModelId(IsTour), m_SDCHPostions[member.Position - 1])));
        // Needs the filled cells, since it picks among their members. It also sets the trait that
        // _initSubProperty then reads.
        RestoreTraitChoice();
        yield return _initSubProperty();
        foreach (var load in loads)
            yield return load;

        // Off since ClearPlaces, so the models are not seen arriving one by one.
        m_SDCamera.Enabled = true;
        ShowGoButton();
        if (!IsTour)
            UnloadOtherVoices(fighting, support);
    }

    void ClearPlaces()
    {
        m_SDCamera.Enabled = false;
        foreach (var cell in AllCells)
            cell._PreResetGraphPara();
        foreach (var model in models)
            CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.SDDest, model);
        models.Clear();
    }

    /// <summary>The members of all decks that take turns, each marked with its deck's index.</summary>
    IReadOnlyList<Json> MakeAllDeckCharas()
    {
        // Take leaves out the decks that the quest does not use: with 6 decks and 3 in use, only
        // indexes 0 to 2 are marked.
        var all = new List<Json>();
        foreach (var (index, deck) in decksArray.Take(deckCount).Index())
            foreach (var member in Entries(deck, "charas"))
            {
                member["deck_num"] = index;
                all.Add(member);
            }
        return all;
    }

    /// <summary>
    /// Null if no entry belongs to the chosen user or its card is not found. Duels and tours have
    /// an empty list, so they get no support.
    /// </summary>
    DeckMember? FindSupport() =>
        supportsArray.FirstOrDefault(entry => JsonUtil.GetInt(entry, "user_id") == TeamInfo.s_selectSupport) is { } entry
        && new DeckMember(entry, DeckRules.SupportPosition) is { Card: not null } support ? support : null;

    void FillCells(DeckMember member, IReadOnlyList<Json> fighting)
    {
        bool keepsRules = IsTour || (rules.GetConditionTotalRareMaxDeckNo(fighting) && rules.GetConditionDeckNoPostion(fighting, member.CharaId));
        // The first match wins: a locked member who also breaks a rule shows only the lock, and
        // the support shows neither mark.
        var mark = member.IsSupport ? MemberMarks.Mark.None
            : member.IsLocked ? MemberMarks.Mark.Locked
            : keepsRules ? MemberMarks.Mark.None
            : MemberMarks.Mark.BreaksRule;
        bool isMonolith = rules.isMonolithcodeMode && member.Position == DeckRules.KeyPosition;
        bool hasFullDp = !member.IsSupport && !isMonolith && member.DpPercent >= 100;
        m_GraphBGs[member.Position - 1]._SetGraphPara(member);
        var front = m_Graphs[member.Position - 1];
        front._SetGraphPara(member);
        front.ShowMarks(mark, hasFullDp);
        front.m_sendMassageGO = Owner;
        front.m_propertySelect.Enabled = isTourConditionOK && tutoProg == null;
        // Can only hide the button, which _SetGraphPara has just set by whether the member has a
        // trait, so it must come after that call.
        front.m_propertySelect.Owner.Active &= IsMainDeck;
    }

    IEnumerator _SetCharaOnTransform2(string? sdmodelID, SceneObject sdpostion)
    {
        if (string.IsNullOrEmpty(sdmodelID))
            yield break;
        var model = new CModelHolder.SDModelInfo { sdmodel_id = sdmodelID };
        yield return CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.SDLoad, model);
        if (!model.go)
            yield break;
        // Reached only if the load brought an object. Otherwise the place stays empty, the other
        // members still appear, and there is nothing to give back later.
        models.Add(model);
        model.go.Name = sdmodelID;
        model.go.SetParent(sdpostion, keepPose: false);
        model.go.LocalPosition = Vector3.Zero;
        model.go.LocalAngles = Vector3.Zero;
    }

    void ShowDuelHead()
    {
        int own = JsonUtil.GetInt(ShownDeck, "deck_lv");
        int opponent = JsonUtil.GetInt(Json.Parse(Mission_SupportSelect2.s_EnemyDeckJson)?["vs_deck"], "deck_lv");
        m_deckLv.Text = $"{own}";
        m_deckLvEnemy.Text = $"{opponent}";
        // Needs a strictly higher level: 120 against 120 shows no mark.
        m_strongMark.Active = opponent > own;
        // A tactic without an entry in the list leaves the label as it is.
        m_tacticsName.Text = m_tacticsKeyNames.m_KeyNames.FirstOrDefault(entry => entry.key == $"{pvpTactics}")?.name ?? m_tacticsName.Text;
    }

    /// <summary>
    /// Changes only the looks. A tap still arrives, and OnClickGo refuses it by the same two flags.
    /// </summary>
    void ShowGoButton()
    {
        bool mayGo = isConditionOK && isTourConditionOK;
        m_GoImage.Picture = IsTour ? mayGo ? "button_start" : "button_nostart" : mayGo ? "button_sally" : "button_nosally";
        GoGlint.Active = mayGo;
    }

    void SendDeckToGuide()
    {
        if (tutoProg != null)
            return;
        var param = new Json { ["questBP"] = Mission_Top2.s_selectBP, ["event"] = "", ["rule"] = rules.GetDeckRule() ?? "" };
        // The script gets the enum's number, from 0 for BreaksRule to 4 for TeamEmpty, so
        // reordering Readiness would change what it is told.
        param["condition"] = (int)ReadinessOfDeck();
        var extra = Mission_FinalCheck_Add.s_addinfo;
        if (conditionJsonObj != null)
        {
            // Writes into the condition object itself, so the keys stay there after the call and
            // replace any of the same name. A tour sends them whole as tour_info instead.
            foreach (string key in IsTour ? [] : extra?.Keys ?? [])
                conditionJsonObj[key] = extra![key];
            param["event"] = conditionJsonObj;
            if (Json.Parse(Mission_FinalCheck_Add.s_eventjsontext) is { } reply)
                param["addinfo"] = reply;
        }
        if (IsTour)
            param["tour_info"] = extra;
        else if (IsDuel)
        {
            var opponent = Json.Parse(Mission_SupportSelect2.s_EnemyDeckJson) ?? new();
            opponent["deck"] = ShownDeck;
            param["opponent"] = opponent;
        }
        else if (IsMultiDeck)
        {
            param["decks"] = Json.Array(decksArray);
            param["usedecks"] = Mission_Top2.s_selectUseDecksCount;
        }
        Script.GetGuideText(IsTour ? "tourFinalCheck" : IsDuel ? "pvpFinalCheck" : "finalCheck", param);
    }

    /// <summary>
    /// Availability is judged before the rules, so a deck that fails both is not reported as
    /// BreaksRule. Outside tours, an empty deck and a locked member both give Unavailable.
    /// </summary>
    Readiness ReadinessOfDeck()
    {
        if (isTourConditionOK)
            return isConditionOK ? Readiness.Ready : Readiness.BreaksRule;
        if (IsTour && m_Graphs.All(cell => cell.Member == null))
            return Readiness.TeamEmpty;
        // The teams away are keyed from 1, so deckNo 0 is looked up as 1.
        return IsTour && Mission_Top2.s_dicTourDeckNums.ContainsKey(deckNo + 1) ? Readiness.TeamAway : Readiness.Unavailable;
    }

    static void UnloadOtherVoices(IReadOnlyList<Json> fighting, DeckMember? support)
    {
        if (BattleInfo2.GetPreloadParam(new Json { ["charas"] = Json.Array(fighting) }) is not { } needed)
            return;
        // The support is not among the fighting members, so without this its voice would be
        // unloaded with the others.
        if (support != null)
            BattleInfo2.AddPreloadParamOne(support.CardId, needed);
        foreach (string name in HandOff.GetLoadedVoiceDataNames().Except(needed.m_voiceNames))
            HandOff.UnloadVoice(name);
    }
}
