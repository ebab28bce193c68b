/*
 * Holds rows of unusual cards, skills, traits and enemies as text, and writes such rows into
 * records. A row is a list of key=value pairs parted by single spaces, which Pairs takes apart and
 * Write puts into the public fields of the same names. Lists within a value therefore use commas.
 * EnemyScript is JSON instead and does not follow this format.
 */
namespace GlassTide.Tests;

/// <summary>What the fight can do, mixed as no shipped card or stage has it. Each row is written over a row of the tables or of a stage.</summary>
static class Oddities
{
    /// <summary>
    /// The position of a name decides the kind of magic it gets in Magics: stun at index 0 becomes
    /// an attack on one enemy, death at index 1 a pure state on all enemies. A name put in the
    /// middle flips all those behind it. The space that ends the first part keeps two names from
    /// running together.
    /// </summary>
    const string Harm = "stun death dispel nospecial hpset nowhpset poison stop sleep spddown defdown atkdown mentaldown mentaldown_spd "
        + "dispel_reflect dispel_drainhp dispel_drainsp dispel_downreflect dispel_counter dispel_reraise dispel_regene";

    /// <summary>
    /// Here too the position counts: reflect at index 0 goes to all friends, drainhp at index 1 to
    /// the caster alone.
    /// </summary>
    const string Help = "reflect drainhp drainsp downreflect counter reraise regene awake antistatus antidebuff stunup spdup "
        + "mentalup_atk dispel_nospecial dispel_poison";

    /// <summary>
    /// The two generated groups cover the states one by one; the rows after them cover scopes,
    /// second states and options that such a pattern doesn't reach.
    /// </summary>
    public static readonly string[] Magics =
    [
        .. Harm.Split(' ').Select((state, i) => i % 2 == 0
            ? $"type=attack scope=enemy pow=200 state={state} percent=60"
            : $"type=state_only scope=enemy_all state={state} percent=60"),
        .. Help.Split(' ').Select((state, i) => $"type=state_only scope={(i % 2 == 0 ? "friend_all" : "myself")} state={state} percent=50"),
        "type=recover scope=friend state=revival percent=50",
        "type=recover scope=friend_other_all pow=300",
        "type=attack scope=enemy pow=200 state=drainatk percent=50",
        "type=attack scope=all pow=150",
        "type=attack scope=element pow=200",
        "type=attack scope=enemy_element pow=200 state2=poison scope2=enemy percent2=50",
        "type=attack scope=enemy pow=200 state2=revival scope2=friend_all percent2=30",
        "type=attack scope=enemy pow=200 state2=death scope2=enemy_all percent2=40",
        "type=attack scope=enemy pow=200 state2=counter scope2=friend_other percent2=50",
        "type=attack scope=enemy_all pow=200 state=sleep percent=100 state_scope=element_magic,sex_female",
        "type=attack scope=enemy pow=400 target_script=weakest",
        "type=attack scope=enemy pow=200 add_timer=-20 no_trance=1",
        "type=state_only scope=myself state=trance",
    ];

    public static readonly string[] Passives =
    [
        "type=repeat value=2 param=1", "type=repeat value=3 param=3", "type=stealth", "type=evasion value=40", "type=spy value=20",
        "type=comboup rate=0.5", "type=scale_defense param=3 value=50 scope=enemy state_scope=element_magic,element_spirit",
        "type=scale_damage param=3 rate=2 scope=enemy state_scope=chara_spirit,sex_female", "type=atkup value=20 scope=friend_all keeptime=8",
        "type=poison value=30 scope=enemy_all keeptime=8 interval=2",
    ];

    /// <summary>
    /// Harmful types go to all enemies at 20 percent and helpful ones to all friends at 50. The
    /// last row fills both skill slots at once.
    /// </summary>
    public static readonly string[] Skills =
    [
        .. "damage poison nospecial stop sleep dispel decoy mentaldown untiskill".Split(' ')
            .Select(type => $"skill_type1={type} skill_scope1=enemy_all skill_percent1=20"),
        .. "reflect counter drainhp drainsp downreflect reraise revival regene antistatus antidebuff sp_gauge sp_regene timer atb_gauge element_up maxhp"
            .Split(' ').Select(type => $"skill_type1={type} skill_scope1=friend_all skill_percent1=50"),
        "skill_type1=damage skill_scope1=enemy skill_percent1=100 skill_type2=decoy skill_scope2=myself is_all_wave=1",
    ];

    /// <summary>
    /// The types of the list share one scope and percentage. The offense row stands apart because
    /// it needs a rateup key as well.
    /// </summary>
    public static readonly string[] Traits =
    [
        .. "maxhp lvup defdown statedown_stun barrier_atkdown antidebuff antistatus element_down agi cadskill".Split(' ')
            .Select(type => $"tokusei_type1={type} tokusei_scope1=friend_all tokusei_percent1=20"),
        "tokusei_type1=offense tokusei_scope1=myself tokusei_rateup1=friend_female tokusei_percent1=10",
    ];

    /// <summary>Keys of an enemy in a wave.</summary>
    public static readonly string[] Enemies =
    [
        "dead_atk=atk", "dead_atk=sp", "escape=normal escape_value=60", "escape=atk", "escape=spatk use_sp_rate=60", "escape=action escape_value=50",
        "use_sp_rate=100", "shield_id=en_shizuku",
    ];

    public const string EnemyScript = """
        [{ "step": 1, "func": "hp", "type": "under", "param": 50, "sp_rate_true": 100, "target": "sex_female" },
         { "step": 2, "func": "player", "type": "over", "param": 2, "sp_rate_true": 50, "target": "element_light" },
         { "step": 3, "escape": "action", "escape_value": 30, "stepback": 1 }]
        """;

    /// <summary>Writes the pairs of a row into the fields of those names.</summary>
    public static T Write<T>(string row, T record) where T : notnull
    {
        // The record passed in is itself changed and returned, so it has to be a class, and fields
        // that the row doesn't name keep their values.
        foreach (var (key, value) in Pairs(row))
        {
            // GetField sees public fields and minds upper and lower case. A misspelt key stops the
            // run instead of being passed over.
            var field = record.GetType().GetField(key) ?? throw new PlayFault($"{typeof(T).Name} has no field {key}");
            // The field's type decides how the text is read: rate=0.5 needs a floating-point
            // field, percent=60 fits an integer. The invariant culture keeps the point a decimal
            // point on any machine. ChangeType can't turn text into an enum or a nullable type.
            field.SetValue(record, Convert.ChangeType(value, field.FieldType, System.Globalization.CultureInfo.InvariantCulture));
        }
        return record;
    }

    /// <summary>
    /// Each pair needs an equals sign; a doubled space would give an empty pair and fail on its
    /// second part.
    /// </summary>
    public static IEnumerable<(string Key, string Value)> Pairs(string row) =>
        row.Split(' ').Select(pair => pair.Split('=')).Select(pair => (pair[0], pair[1]));
}
