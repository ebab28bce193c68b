using System.Numerics;
using GlassTide.Gallery;
using ProcPhase = GlassTide.BattleCtrl2.ProcPhase;

namespace GlassTide.Tests;

/// <summary>The cards of the four members. Battles bring no experience, so a player grows by drawing cards and raising them.</summary>
public enum Deck
{
    /// <summary>As a new save has it.</summary>
    First,

    /// <summary>SR cards at level 15: an evening's draws and material.</summary>
    Raised,

    /// <summary>The rarest cards at level 50 and speed level 4, on characters of level 25.</summary>
    Best,

    /// <summary>The rarest cards and their characters, with nothing left to raise.</summary>
    Full,
}

public enum Style
{
    /// <summary>Clicks one ready fighter at a time, and never flicks.</summary>
    Clicks,

    /// <summary>Waits a little for longer chains, uses specials as soon as they are paid for, and aims at a raid's boss.</summary>
    Chains,

    /// <summary>The same, but whoever catches the first blow gets one light tap before the chains.</summary>
    Taps,
}

/// <param name="Seconds">From the hand-off to the outcome, without talks and result screens.</param>
/// <param name="HpLeft">The party's share of its HP in the end.</param>
/// <param name="RaidShare">How much of a raid's full HP was taken.</param>
/// <param name="Ambushes">Enemies that had their special ready when their wave began.</param>
readonly record struct TrialResult(bool IsWon, double Seconds, double HpLeft, double RaidShare, int Ambushes);

/// <summary>One try at a stage through the real scenes, with the pointer and at a person's pace, without a continue.</summary>
/// <param name="stage">A duel with the rival's user id: "duel/203".</param>
sealed class Trial(string stage, Deck deck, Style style, int seed) : BattleTest
{
    const double Frame = 1 / 30.0, Patience = 900;

    /// <summary>Seconds: to notice a ready fighter, between the clicks of a chain, and the longest wait for a chain to grow.</summary>
    const double Reaction = .5, ChainPace = .2, ChainWait = 2.5;

    /// <summary>Below this share of its HP the party is worth healing.</summary>
    const double Hurt = .6;

    static readonly Vector2 Flick = new(-90, 30);

    double readySince;
    bool hasAimed;

    /// <summary>The AI plays our side of a duel.</summary>
    public bool IsAuto { get; init; }

    static bool TakesInput => BattleCtrl2.s_inst && Controller.m_procPhase == ProcPhase.Battle && !BattleCtrl2.IsPause();

    static double HpLeft => (double)Controller.m_player.Sum(unit => unit.hp) / Controller.m_player.Sum(unit => unit.hpmax);

    bool IsLost => Battle.Phase is >= ProcPhase.StageResult_Lose and <= ProcPhase.StageResult_Giveup_SendResult;

    /// <summary>A relay counts leg by leg.</summary>
    bool IsWon => Battle.Phase >= ProcPhase.QuestResult_Send;

    public TrialResult Play()
    {
        Chance.Seed(seed);
        Battle.HandOver(stage, Deal, IsAuto ? BattleInfo2.NPCCmd.Auto : BattleInfo2.NPCCmd.Manual);
        double start = Clock.RealNow, hpLeft = 1;
        int ambushes = 0;
        bool isFighting = false;
        while (!IsWon && !IsLost)
        {
            if (Clock.RealNow - start > Patience)
                throw new PlayFault($"{stage} has no end with {deck} cards and {style}: it is in the phase {Battle.Phase}");
            if (TakesInput && !IsAuto)
                Act();
            bool wasFighting = isFighting;
            isFighting = Battle.Phase == ProcPhase.Battle;
            if (isFighting)
                hpLeft = HpLeft;
            if (isFighting && !wasFighting)
                ambushes += Controller.m_enemy.Count(enemy => enemy.useSpNext);
            World.Step(Frame);
        }
        double raidShare = Controller.m_raidMaxHP > 0 ? 1 - (double)Controller.m_raidHP / Controller.m_raidMaxHP : 0;
        bool isWon = Controller.m_raidMaxHP > 0 ? raidShare == 1 : IsWon && Controller.m_questResult != BattleCtrl2.Result.Lose;
        return new TrialResult(isWon, Clock.RealNow - start, hpLeft, raidShare, ambushes);
    }

    void Deal(Json reply)
    {
        BattlePlayer.WithoutTalks(reply);
        if (deck == Deck.First)
            return;
        var decks = (reply.GetArray("decks")?.Items ?? []).Append(reply["deck"]!);
        foreach (var member in decks.SelectMany(one => one["charas"]!.Items).Where(member => member.GetLong("is_support") == 0))
            Raise(member);
    }

    void Raise(Json member)
    {
        const int SuperRare = 5;
        bool isBest = deck != Deck.Raised, isFull = deck == Deck.Full;
        var cards = ParamWatcher.mst_persona_array.Where(row => row.mst_chara_id == member.GetText("mst_chara_id"));
        if (cards.Where(row => isBest || row.rare <= SuperRare).MaxBy(row => row.rare) is not { } card)
            return;
        member["mst_persona_id"] = card.mst_persona_id;
        member["persona_max_level"] = (int)card.lv_max;
        member["persona_exp"] = ParamWatcher.mst_lvup_persona_array.GetExpInLv(isFull ? (int)card.lv_max : isBest ? 50 : 15);
        if (!isBest)
            return;
        member["persona_spd_exp"] = ParamWatcher.mst_lvup_persona_spd_array.GetExpInLv(isFull ? (int)card.spd_max : 4);
        member["chara_exp"] = ParamWatcher.mst_lvup_chara_array.GetExpInLv(isFull ? 99 : 25);
    }

    void Act()
    {
        var ready = BattlePlayer.Ready().ToList();
        if (ready.Count == 0)
            readySince = Clock.RealNow;
        else if (Clock.RealNow - readySince < Reaction)
            return;
        else if (style == Style.Clicks)
            Command([ready[0]], Vector2.Zero);
        else if (!hasAimed && Array.Find(Controller.m_enemy, unit => unit.IsRaidBoss()) is { } boss)
            Aim(boss);
        else if (style == Style.Taps && Array.Find(Controller.m_enemy, HasBarrier) is { } guarded)
            Command([Controller.m_battleMain.m_targetEnemy == guarded ? ready[0] : guarded], Vector2.Zero);
        else if (ready.Find(WantsSpecial) is { } caster)
            Command([caster], Flick);
        else if (Clock.RealNow - readySince > ChainWait || ready.Count == Controller.m_player.Count(unit => !unit.IsDead() && !unit.IsMonolith()))
            Command([.. ready.OrderBy(CanFinish)], ready.Count > 1 && ready.Exists(CanFinish) ? Flick : Vector2.Zero);
    }

    void Aim(CharCtrl2 enemy)
    {
        hasAimed = true;
        Command([enemy], Vector2.Zero);
    }

    static bool HasBarrier(CharCtrl2 enemy) => !enemy.IsDead() && enemy.antiDamageStatus is not (CharaInfo.Status.None or CharaInfo.Status.DownReflect);

    static bool CanFinish(CharCtrl2 unit) => unit.GetSpecialMagicGaugeUseCountForCombo() is > 0 and var bars && bars <= Controller.GetSpGaugeCount(true);

    /// <summary>A special that can end a chain is saved for that.</summary>
    static bool WantsSpecial(CharCtrl2 unit) => unit.IsSpecialMagicUsable() && unit.GetSpecialMagicGaugeUseCountForCombo() == 0
        && unit.GetSpecialMagicGaugeUseCount() <= Controller.GetSpGaugeCount(true)
        && unit.GetSpecialMagic()!.m_type == (HpLeft < Hurt && Controller.m_player.Any(CanHeal) ? MagicData.typeID.recover : MagicData.typeID.attack);

    static bool CanHeal(CharCtrl2 unit) => !unit.IsDead() && unit.GetSpecialMagic() is { m_type: MagicData.typeID.recover };

    /// <summary>Clicks the fighters in turn; the pointer moves by <paramref name="lastWay"/> while it presses the last.</summary>
    void Command(List<CharCtrl2> units, Vector2 lastWay)
    {
        foreach (var unit in units)
        {
            var place = BattlePlayer.PlaceOf(unit);
            Input.PushMove(place);
            Input.PushDown(place);
            World.Step(Frame);
            place += unit == units[^1] ? lastWay : Vector2.Zero;
            Input.PushMove(place);
            Input.PushUp(place);
            for (double end = Clock.RealNow + ChainPace; Clock.RealNow < end;)
                World.Step(Frame);
        }
        readySince = Clock.RealNow;
    }
}
