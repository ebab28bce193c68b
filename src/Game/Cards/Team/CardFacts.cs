namespace GlassTide;

/// <summary>The arithmetic and the text rules of the detail screens.</summary>
public static class CardFacts
{
    /// <summary>The colours of a maximum level: never raised, raised, and raised as far as it goes.</summary>
    public static readonly Colour Unbroken = Colour.White, Broken = Colour.Parse("#6ff0b4"), FullyBroken = Colour.Parse("#ff7d8a");

    /// <summary>What sub cards add to their character.</summary>
    public readonly record struct Stats(int Hp, int Attack, int Defence)
    {
        public static Stats operator +(Stats a, Stats b) => new(a.Hp + b.Hp, a.Attack + b.Attack, a.Defence + b.Defence);
    }

    /// <summary>The maximum level after all limit breaks.</summary>
    public static int HighestLevel(PersonalityInfo card) => card.m_lvMax + card.m_limitbreak * OwnedCards.LevelsPerBreak;

    public static Colour MaxLevelColour(PersonalityInfo card, int maxLevel) =>
        maxLevel >= HighestLevel(card) ? FullyBroken : maxLevel == card.m_lvMax ? Unbroken : Broken;

    /// <summary>The maximum level that a level suggests, for cards of a deck whose own entry is not at hand.</summary>
    public static int MaxLevelAt(int level, int plainMax)
    {
        int beyond = level - plainMax;
        return beyond < OwnedCards.LevelsPerBreak ? plainMax : level - beyond % OwnedCards.LevelsPerBreak;
    }

    /// <summary>The last level of the step that a trait is in.</summary>
    /// <param name="steps">The first level, then the last level of each step.</param>
    public static int TraitCap(IReadOnlyList<int> steps, int level) => steps.Skip(1).FirstOrDefault(last => last >= level, steps[^1]);

    public static Stats StatsOf(PersonalityInfo subCard, int level) => new(
        OwnedCards.SubCardValue(subCard.m_hp, subCard.m_hp_grow, level),
        OwnedCards.SubCardValue(subCard.m_atk, subCard.m_atk_grow, level),
        OwnedCards.SubCardValue(subCard.m_def, subCard.m_def_grow, level));

    /// <summary>The id of the character on a main or sub card.</summary>
    public static string CharacterOf(string cardId) => JsonUtil.GetString(ParamWatcher.GetPersonality(cardId), "mst_chara_id", "");

    /// <summary>The other players of a support or friend list reply.</summary>
    public static IReadOnlyList<Json> OtherPlayers(Json? reply) => (reply?.GetArray("support") ?? reply?.GetArray("friends"))?.Items ?? [];

    public static string Lines(string? masterText) => masterText?.Replace(PersonalityInfo.s_replaceMetaString, "\n") ?? "";

    public static string CreditLines(string? credits) => credits?.Replace("<BR>", "\n").Replace("<br>", "\n") ?? "";
}
