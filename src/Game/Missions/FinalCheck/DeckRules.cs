namespace GlassTide;

/// <summary>What an event demands of a deck: who may go, who must, how often, how rare, and whether the fourth place is filled.</summary>
/// <param name="condition">The event; null outside events, where everything is allowed.</param>
/// <param name="isMultiDeck">The decks that are checked combine several, and their members carry a "deck_num" from 0.</param>
public sealed class DeckRules(Json? condition, bool isMultiDeck)
{
    /// <summary>The place of the captain, and of the member who becomes the monolith.</summary>
    public const int KeyPosition = 4;

    public const int SupportPosition = 5;

    /// <summary>Null if the event names no rule, or one that the master does not know.</summary>
    public MstDeckRule? Rule => ParamWatcher.mst_deck_rule_array[RuleId];

    public bool isMonolithcodeMode => Type is "monolithcode" or "monolithcode_large";
    public bool isCaptainMode => Type == "captain";

    string Type => JsonUtil.GetString(condition, "type", "");
    string? RuleId => condition?["mst_deck_rule_id"] is { Kind: JsonKind.Text } id ? id.Text : null;
    int TotalRareMax => JsonUtil.GetInt(condition, "total_rare_max");

    /// <summary>Whether the deck may start. The limit of rarity counts only for events that name a rule.</summary>
    public bool GetConditionDeckNo(IReadOnlyList<Json> members) => GetConditionForMonolithcode(members)
        && (RuleId == null || (HasRequired(members) && GetConditionTotalRareMaxDeckNo(members)
            && members.All(member => GetConditionDeckNoPostion(members, CharaOf(member)))));

    /// <summary>Whether a member is free of blame; a missing character is nobody's fault.</summary>
    public bool GetConditionDeckNoPostion(IReadOnlyList<Json> members, string charaId) => IsAllowed(charaId) && IsWithinCount(members, charaId);

    public bool GetConditionTotalRareMaxDeckNo(IReadOnlyList<Json> members) => TotalRareMax == 0 || members.Sum(RarityWeight) <= TotalRareMax;

    public bool GetConditionForMonolithcode(IReadOnlyList<Json> members) => !(isMonolithcodeMode || isCaptainMode)
        || members.Any(member => JsonUtil.GetInt(member, "position") == KeyPosition && (!isMultiDeck || JsonUtil.GetInt(member, "deck_num", -1) == 0));

    /// <summary>Also the one check that applies to a support.</summary>
    public bool IsAllowed(string charaId) => Rule is not { allow_mst_chara_id: [_, ..] allowed } || allowed.Contains(charaId);

    /// <summary>The rule as the guide's script gets it; null without one.</summary>
    public Json? GetDeckRule()
    {
        var record = ParamWatcher.mst_deck_rule_array.GetJsonObject(RuleId);
        record?["total_rare_max"] = TotalRareMax;
        return record;
    }

    bool HasRequired(IReadOnlyList<Json> members) => (Rule?.require_mst_chara_id ?? []).All(id => members.Any(member => CharaOf(member) == id));

    bool IsWithinCount(IReadOnlyList<Json> members, string charaId) =>
        Rule is not { unique_mst_chara_id: not 0 and var most } || members.Count(member => CharaOf(member) == charaId) <= most;

    static string CharaOf(Json member) => JsonUtil.GetString(member, "mst_chara_id", "");

    static int RarityWeight(Json member) =>
        PersonalityInfo.Find(JsonUtil.GetString(member, "mst_persona_id", "")) is { } card ? (int)card.m_rarity + 1 : 0;
}
