using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>
/// Plays a fight at the pace of a person: needs a moment to see who is ready, now and then waits for a longer chain, and lets go
/// of a special as soon as it is paid for.
/// </summary>
sealed class HumanHand(Player player)
{
    const double SeesAfter = 0.4, WaitsForChain = 2.2, BetweenTaps = 0.2;
    const int LongChain = 3;

    static readonly Vector2 Flick = new(-120, 40);

    int seen;
    double lastChange, firstReady;

    static BattleCtrl2 Field => BattleCtrl2.s_inst!;

    /// <summary>Does what there is to do now; otherwise lets a frame go by.</summary>
    public void Act()
    {
        var ready = Field.m_pauseKeys.Count == 0 ? BattlePlayer.Ready().ToList() : [];
        if (ready.Count != seen)
            lastChange = Clock.RealNow;
        if (seen == 0)
            firstReady = Clock.RealNow;
        seen = ready.Count;
        if (seen == 0 || Clock.RealNow - lastChange < SeesAfter)
            player.Step();
        else if (ready.Find(HasSpecial) is { } unit)
            player.Drag(BattlePlayer.PlaceOf(unit), Flick, frames: 4);
        else if (seen >= LongChain || Clock.RealNow - firstReady > WaitsForChain)
            Chain(ready);
        else
            player.Step();
    }

    void Chain(List<CharCtrl2> units)
    {
        foreach (var unit in units)
        {
            player.TapAt(BattlePlayer.PlaceOf(unit));
            player.Wait(BetweenTaps);
        }
    }

    static bool HasSpecial(CharCtrl2 unit) =>
        unit.IsSpecialMagicUsable() && unit.GetSpecialMagicGaugeUseCount() is > 0 and var cost && Field.GetSpGaugeCount(true) >= cost;
}
