/*
 * Carries a power-up from the tap on its button to the start of the show. OnClickPowUp refuses a
 * pointless use of points or opens a question; a yes runs StartPowUp, which may raise an objection
 * and then hands over to _SendData, while a no returns to the list. _SendData records the base in
 * before, sends the request, applies the reply to the owned cards, records after and calls
 * StartEffect. Each way out that does not reach the show ends with Resume; otherwise the show
 * calls it at its end.
 */
using System.Collections;
using static GlassTide.PersonalityInfo;
using static GlassTide.TeamInfo;

namespace GlassTide;

public partial class CharacterCardPowUpGUI
{
    /// <summary>The status of a request that the player cannot pay.</summary>
    const int LacksGold = 4028;

    /// <summary>The questions about plain materials, rare ones, and rare ones with traits.</summary>
    [Required] public SceneObject m_windowCationN = null!, m_windowCationSR = null!, m_windowCationTokusei = null!;

    /// <summary>Asks how far a point card shall raise the base.</summary>
    [Required] public SceneObject m_windowPowupPoint = null!;

    /// <summary>How far a value of the base has come.</summary>
    readonly record struct Progress(int Now, int Max)
    {
        /// <summary>
        /// A maximum of 0 counts as full, so a kind without limit breaks (0 of 0) is full from the
        /// start.
        /// </summary>
        public bool IsFull => Now >= Max;

        /// <summary>In red if it is full.</summary>
        public string Text => IsFull ? $"[F01010]{Now}[-]" : $"{Now}";
    }

    /// <summary>The experience of a card, without what lies beyond its highest level.</summary>
    public static int ClampCardExp(int exp, int max_lv) => Math.Min(exp, ParamWatcher.mst_lvup_persona_array.GetExpInLv(max_lv));

    [Message]
    public void OnClickPowUp()
    {
        // Only the limits on points are checked before the question; the other objections wait for
        // the yes, in StartPowUp.
        if (CanAct && Team.Ticked.Any())
            Run(PointRefusal() is { } text ? Refuse(text) : Ask(Caution()));
    }

    [Message] public void OnClickPowUpOK() => Answer(StartPowUp());

    [Message] public void OnClickPowUpNO() => Answer(_cancelDisplay());

    /// <summary>The id of the text that says why no points can be moved; null if they can.</summary>
    string? PointRefusal() => BaseKind != PersonaType.None ? Base.Point >= PointCardMax ? "card_point_pointmax" : null : MaterialKind switch
    {
        PersonaType.Expup when Base.Level >= Base.MaxLevel => "card_point_expmax",
        PersonaType.Speedup when Base.Speed >= Base.m_pi!.m_spdMax => "card_point_speedmax",
        PersonaType.Skilup when Base.Skil >= SkillLvMax => "card_point_skillmax",
        _ => null,
    };

    IEnumerator Refuse(string textId)
    {
        yield return Dialogs.Ask(MsgDlg.Find(textId)!);
        Resume();
    }

    SceneObject Caution()
    {
        if (PointMaterial is { } points)
        {
            // Operation later reads the level to reach from this window's static
            // s_powerUpAbsoluteLv.
            window_powuppoint.Prepare(MaterialKind, Base, points);
            return m_windowPowupPoint;
        }
        // Traits matter only if a rare card is ticked too: plain materials with traits still get
        // the plain question.
        var materials = Team.Ticked.ToList();
        return SubCardCaution()
            ?? (!materials.Exists(OwnedCards.IsRare) ? m_windowCationN : materials.Exists(OwnedCards.HasTrait) ? m_windowCationTokusei : m_windowCationSR);
    }

    IEnumerator _cancelDisplay()
    {
        yield return BackToMaterials();
        Resume();
    }

    IEnumerator BackToMaterials()
    {
        yield return m_cardSelect.fadeBrack(true);
        m_cardSelect._isListViewPosition = true;
        yield return ShowList(ViewListMode);
        yield return m_cardSelect.fadeBrack(false);
    }

    IEnumerator StartPowUp()
    {
        // Without an objection this stays GoOn and the request goes out at once; otherwise the
        // pressed button replaces it.
        int answer = Dialogs.GoOn;
        if (Objection() is { } text)
        {
            yield return BackToMaterials();
            yield return Dialogs.Ask(text, button => answer = button);
        }
        if (answer == Dialogs.GoOn)
            yield return _SendData();
        else
            Resume();
    }

    /// <summary>What the player has to hear first: a refusal with one button, or a warning that can be overruled. Null for nothing.</summary>
    MsgDlgCore.TextData? Objection()
    {
        var kind = Base.m_pi!;
        var breaks = IsForSubCards
            ? new Progress(OwnedCards.SubLimitBreaks(Base), OwnedCards.SubLimitBreakMax(Base))
            : new Progress((Base.MaxLevel - kind.m_lvMax) / OwnedCards.LevelsPerBreak, kind.m_limitbreak);
        // Each copy of the base uses up one limit break, as does each breaker card counted below.
        int copies = Team.Ticked.Count(card => card.name == Base.name);
        int breakers = IsForSubCards ? 0 : Team.Ticked.Count(card => card.m_pi!.GetCompositeLimitBreakRarity >= 0);
        // With 3 of 4 breaks done, one copy and one breaker make 2 > 1 and are refused. Two copies
        // without a breaker pass here, except for sub cards, where copies alone are enough to
        // refuse.
        if ((IsForSubCards || breakers > 0) && copies + breakers > breaks.Max - breaks.Now)
            return MsgDlg.Find("card_powerup_lb_err");
        if (IsForSubCards || BaseKind != PersonaType.None)
            return null;
        // The order is that of the blanks in the warning, which takes a current value and a
        // maximum from each row, eight in all.
        Progress[] values = [new(Base.Level, Base.MaxLevel), breaks, new(Base.Speed, kind.m_spdMax), new(Base.Skil, SkillLvMax)];
        if (!values.Any(value => value.IsFull))
            return null;
        // Everything full is a refusal; only some of it full is the warning below.
        if (values.All(value => value.IsFull))
            return MsgDlg.Find("card_powerup_err_0");
        var warning = MsgDlg.Find("card_powerup_err_1")!;
        warning.m_message = Texts.Fill(warning.m_message, [.. values.SelectMany(value => new object[] { value.Text, value.Max })]);
        return warning;
    }

    IEnumerator _SendData()
    {
        var points = PointMaterial;
        var materials = Team.Ticked.ToList();
        // Must precede TakeGrowth, because the show compares this with after to find what has
        // risen.
        before = Growth.Of(Base, points);
        yield return _setMaterial();
        var reply = new ServiceReply();
        yield return reply.Of(Operation(materials, points));
        int status = reply.Status;
        var answer = status == 0 ? reply.Body : null;
        // Status 0 without the expected list also counts as a failure. No material has been given
        // up yet.
        if (answer?.GetArray(IsForSubCards ? "subpersonas" : "personas") == null)
        {
            yield return BackToMaterials();
            yield return Dialogs.Error(status == LacksGold ? ErrDlg.FindSAErr("sa_error_4028_composite", status) : ErrDlg.FindSAErr(status));
            Resume();
            yield break;
        }
        // A point card that is spent stays owned; TakeGrowth gets its id instead.
        if (points == null)
            materials.ForEach(card => OwnedCards.GiveUp(card));
        yield return OwnedCards.TakeGrowth(answer, Base.ID, points?.ID);
        after = Growth.Of(Base, points);
        ShowCardCount();
        StartEffect();
    }

    IEnumerator Operation(List<MemberCards> materials, MemberCards? points)
    {
        // Sub cards send one material only, which fits the selection limit of 1 that Show sets for
        // them.
        string?[] ids = [.. materials.Select(card => card.ID)];
        if (IsForSubCards)
            return Service.subcardcombine(Base.ID, materials[0].ID);
        if (BaseKind != PersonaType.None)
            return Service.pointexchange(Base.name, ids);
        return points != null ? Service.pointcombine(points.name, Base.ID, window_powuppoint.s_powerUpAbsoluteLv) : Service.cardcombine(Base.ID, ids);
    }

    /// <summary>Puts the first materials on the widgets of the effect.</summary>
    IEnumerator _setMaterial()
    {
        // With three widgets and five ticked cards the first three are shown; with one card the
        // other two widgets are hidden.
        var shown = m_cardSelect.dicCheckedTex.ToList();
        for (int i = 0; i < m_CardSources.Length; i++)
        {
            m_CardSources[i].Owner.Active = i < shown.Count;
            if (i < shown.Count)
                yield return ShowCard(m_CardSources[i], Team.GetCardItem(shown[i].Key)!, shown[i].Value);
        }
    }
}
