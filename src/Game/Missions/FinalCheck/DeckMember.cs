/*
 * Wraps the Json of one deck member or support and answers the final check's questions about it.
 * Placed builds the members of a deck, ModelId chooses the small model, and isMeInScope decides
 * through Matches whether a trait's effect applies. The answers also depend on shared state: the
 * master tables in ParamWatcher, and the event type and level cap that Mission_FinalCheck holds in
 * static members.
 */
using static GlassTide.ScopeType.Type;

namespace GlassTide;

/// <summary>A member of a deck or the support, as the final check reads them from a reply.</summary>
/// <param name="Position">1 to 4, and 5 for the support.</param>
public sealed record DeckMember(Json Data, int Position)
{
    /// <summary>
    /// The ids are read once, when the member is created; the levels and flags below are read from
    /// Data at each access.
    /// </summary>
    public string CharaId { get; } = JsonUtil.GetString(Data, "mst_chara_id", "");
    public string CardId { get; } = JsonUtil.GetString(Data, "mst_persona_id", "");
    public string OwnedCardId { get; } = JsonUtil.GetStringForce(Data, "persona_id", "");

    /// <summary>Null if the master does not know the card.</summary>
    public PersonalityInfo? Card { get; } = PersonalityInfo.Find(JsonUtil.GetString(Data, "mst_persona_id", ""));

    public bool IsSupport => Position == DeckRules.SupportPosition;
    public bool IsLocked => Number("is_locked") == 1;
    /// <summary>
    /// A support has no trait here, whatever its card, and neither has a member whose card is
    /// unknown.
    /// </summary>
    public bool HasTrait => !IsSupport && Card?.IsHaseProperty() == true;

    /// <summary>
    /// The reply carries experience, not levels; each level is looked up in the master table for
    /// its own kind of experience.
    /// </summary>
    public int Level => ParamWatcher.mst_lvup_chara_array.GetLvInExp(Number("chara_exp"), 1);
    public int CardLevel => ParamWatcher.mst_lvup_persona_array.GetLvInExp(Number("persona_exp"), 1);
    public int SpeedLevel => ParamWatcher.mst_lvup_persona_spd_array.GetLvInExp(Number("persona_spd_exp"), 1);
    public int SkillLevel => ParamWatcher.mst_lvup_persona_skill_array.GetLvInExp(Number("persona_skill_exp"), 1);

    /// <summary>DP in percent of the maximum.</summary>
    public int DpPercent => Number("max_dp") is not 0 and var most ? (int)(Number("dp") * 100L / most) : 0;

    /// <summary>
    /// Built anew at each access from the nested "tokusei" object: the trait's level, then
    /// availability and count for each of its two parts.
    /// </summary>
    public property_window.propertyInfo Trait
    {
        get
        {
            int Value(string key) => JsonUtil.GetInt(Data["tokusei"], key);
            return new(Value("tokusei_lv"),
                new(Value("tokusei1_available"), Value("tokusei1_count")), new(Value("tokusei2_available"), Value("tokusei2_count")));
        }
    }

    /// <summary>Those of a deck's "charas" that have a place in it.</summary>
    public static List<DeckMember> Placed(IEnumerable<Json> charas) =>
    [
        .. charas.Where(chara => JsonUtil.GetInt(chara, "is_support") == 0)
            .Select(chara => new DeckMember(chara, JsonUtil.GetInt(chara, "position", -1)))
            .Where(member => member.Position is >= 1 and < DeckRules.SupportPosition),
    ];

    /// <summary>The card in a character's costume slot; null or empty for none.</summary>
    public static string? GetChengeCostume(string? charaID, bool isSupport, Json? supportJson) =>
        string.IsNullOrEmpty(charaID) ? null
        : isSupport ? SupportInfo.ReadJson(supportJson)?.CostumeCard : BoosterDeck.GetCostumePersonaId(charaID);

    /// <summary>The small model: on a tour the character's own outfit, else a costumed sub card, the costume slot or the card.</summary>
    public string? ModelId(bool isTour)
    {
        // The tour outfit comes before all costumes, so neither a sub card nor the costume slot
        // shows on a tour.
        if (isTour)
            return ModelOfCard(ParamWatcher.mst_chara_array[CharaId]?.tour_persona_id);
        // The sub card already yields a model id, while the costume slot and the card yield card
        // ids that ModelOfCard still has to translate.
        if (SubDeck.GetSubCostumeIDFromCharaData(Data) is { Length: > 0 } subCardModel)
            return subCardModel;
        return ModelOfCard(GetChengeCostume(CharaId, IsSupport, Data) is { Length: > 0 } costume ? costume : CardId);
    }

    /// <summary>Whether an effect of the trait of the character <paramref name="ownerId"/> reaches this member.</summary>
    public bool isMeInScope(TokuseiInfo.AddParam effect, string ownerId, DeckRules rules)
    {
        // Extra experience never reaches the support, not even with a scope for all.
        if (effect.m_type == ParamType.Type.ExpUp && IsSupport)
            return false;
        // In a point event the scopes of PointUp are compared with the event's planning types
        // instead of the member: with "a,b", a scope whose m_typeStr is "b" applies to everyone.
        // An effect without a scope list applies too, unlike in the general case below.
        if (effect.m_type == ParamType.Type.PointUp && Mission_FinalCheck.isPointEvent)
        {
            string[] words = (Mission_FinalCheck.eventPlannningType ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries);
            return effect.m_scope?.Any(scope => words.Contains(scope.m_typeStr)) ?? true;
        }
        // One matching scope is enough, and all scopes of the effect share one threshold value.
        return effect.m_scope?.Any(scope => Matches(scope, effect.m_scope_value, ownerId, rules)) ?? false;
    }

    /// <summary>
    /// The order of the cases matters: those above the monolith's line still apply to the monolith,
    /// those below it no longer do.
    /// </summary>
    bool Matches(ScopeType scope, float value, string ownerId, DeckRules rules)
    {
        bool isMonolith = rules.isMonolithcodeMode && Position == DeckRules.KeyPosition;
        // A support who is the same character as the owner is not the owner, so it counts among
        // the others for FriendOtherAll.
        bool isOwner = !IsSupport && CharaId == ownerId;
        // Only a support's character level is capped: level 80 under a cap of 60 counts as 60 and
        // misses a threshold of 70. Card levels are compared uncapped. Both directions include the
        // threshold itself, so level 50 satisfies "over 50" as well as "less 50".
        int level = IsSupport ? Math.Min(Level, Mission_FinalCheck.deckMaxLv) : Level;
        return scope.m_type switch
        {
            All or FriendAll => true,
            Myself => isOwner,
            FriendOtherAll => !isOwner,
            FriendNone => Card?.m_element == PersonalityInfo.Element.None,
            FriendMagic => Card?.m_element == PersonalityInfo.Element.Magic,
            FriendMilitary => Card?.m_element == PersonalityInfo.Element.Military,
            FriendSpirit => Card?.m_element == PersonalityInfo.Element.Spirit,
            FriendLight => Card?.m_element == PersonalityInfo.Element.Light,
            FriendDarkness => Card?.m_element == PersonalityInfo.Element.Darkness,
            FriendTypeMonolith => isMonolith,
            FriendTypeCaptain => rules.isCaptainMode && Position == DeckRules.KeyPosition,
            FriendOverLevel => level >= value,
            FriendLessLevel => level <= value,
            // The scopes below describe a person, which the monolith is not.
            _ when isMonolith => false,
            FriendTypeHuman => true,
            FriendMale => CharaInfo.Find(CharaId)?.m_sex == CharaInfo.Sex.Male,
            FriendFemale => CharaInfo.Find(CharaId)?.m_sex == CharaInfo.Sex.Female,
            ScopeType.Type.CharaId => CharaId == scope.m_typeStr,
            FriendOverCardLevel => CardLevel >= value,
            FriendLessCardLevel => CardLevel <= value,
            FriendOverCardSpdLevel => SpeedLevel >= value,
            FriendLessCardSpdLevel => SpeedLevel <= value,
            FriendOverCardSkillLevel => SkillLevel >= value,
            FriendLessCardSkillLevel => SkillLevel <= value,
            _ => false,
        };
    }

    /// <summary>
    /// Goes from the card to its costume id and from there to the costume's model. An unknown card
    /// or costume gives null.
    /// </summary>
    static string? ModelOfCard(string? cardId) => ParamWatcher.mst_costume_array[PersonalityInfo.Find(cardId)?.m_cosId]?.sdmodel_id;

    int Number(string key) => JsonUtil.GetInt(Data, key);
}
