namespace GlassTide;

/// <summary>
/// Everything that a battle needs to begin, as the server's answer to its start tells it. The battle only reads it, but for the time
/// limit, which challenges change.
/// <list type="bullet">
/// <item>QuestInfo.cs: the record</item>
/// <item>QuestInfo.Read.cs: the reply</item>
/// <item>QuestInfo.Deck.cs: decks, their characters and traits</item>
/// <item>QuestInfo.Waves.cs: the enemies</item>
/// </list>
/// </summary>
public partial class QuestInfo
{
    public bool initialized { get; private set; }

    /// <summary>Goes back to the server with the result.</summary>
    public string battle_id { get; private set; } = "";

    public string type { get; private set; } = "";
    public string questName { get; private set; } = "";
    public string bgId { get; private set; } = "";
    public int location { get; private set; }
    public string enemy_icon { get; private set; } = "";

    /// <summary>The waves in their order; null for a reply without a stage.</summary>
    public StageInfo[]? stages { get; private set; }

    /// <summary>Talks before and after the fight.</summary>
    public string talk1 { get; private set; } = "";

    public string talk2 { get; private set; } = "";

    /// <summary>Seconds; 0 for as long as it takes.</summary>
    public float timelimit { get; set; }

    /// <summary>What the result calls the event points.</summary>
    public string eventBasePointName { get; private set; } = "";

    public string eventSubTotalName { get; private set; } = "";
    public string eventOtherTotalName { get; private set; } = "";

    /// <summary>1 is normal speed; below 0 the battle decides.</summary>
    public float timescale { get; private set; } = -1;

    public string bgm { get; private set; } = "";
    public string bgmBoss { get; private set; } = "";

    /// <summary>How either side enters and leaves, and how the victory is called; below 0 as usual.</summary>
    public int moveTypePlayer { get; private set; } = -1;

    public int moveTypeEnemy { get; private set; } = -1;
    public int clearTelop { get; private set; } = -1;

    /// <summary>By how many percent a strong and a weak element change the damage.</summary>
    public int elementUp { get; private set; }

    public int elementDown { get; private set; }

    /// <summary>HP in percent, for whom <see cref="hpRateScope"/> names.</summary>
    public int hpRate { get; private set; }

    public string hpRateScope { get; private set; } = "";
    public int raidMaxHP { get; private set; }
    public int raidHP { get; private set; }
    public int raidKillCount { get; private set; }
    public int hiscore { get; private set; }
    public string deckType { get; private set; } = "";

    /// <summary>How many decks take turns.</summary>
    public int useDecksCount { get; private set; }

    /// <summary>HP in percent of the player's side and the enemies'.</summary>
    public int hpRateP { get; private set; }

    public int hpRateE { get; private set; }

    /// <summary>Relays: the waves already fought, and all of them.</summary>
    public int wave { get; private set; }

    public int waves { get; private set; }

    /// <summary>A trait of the whole stage, which helps the enemies.</summary>
    public Tokusei? stageTokusei { get; private set; }

    public Tokusei? deckTokusei => deck?.m_tokusei;

    public PlayerInfo? user { get; private set; }
    public Deck? deck { get; private set; }
    public Deck[]? decks { get; private set; }
    public Chara[]? charas { get; private set; }
    public SupportInfo? support { get; private set; }

    /// <summary>What can drop. Enemies name places in it, so unreadable entries stay as null.</summary>
    public RewardInfo?[]? rewards { get; private set; }

    /// <summary>The medals from before the battle.</summary>
    public MedalInfo?[]? medals { get; private set; }

    /// <summary>Matches: the other player and that player's deck, and both tactics.</summary>
    public Deck? vsdeck { get; private set; }

    public SupportInfo? vsuser { get; private set; }
    public string? pvpTacticsP { get; private set; }
    public string? pvpTacticsE { get; private set; }

    /// <summary>Whether a battle can begin with it.</summary>
    public bool IsAvailable() =>
        initialized && battle_id != "" && bgId != "" && deck?.m_charas is { Length: > 0 } && stages is { Length: > 0 };
}
