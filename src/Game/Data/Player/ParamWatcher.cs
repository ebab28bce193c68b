namespace GlassTide;

/// <summary>
/// The one store of the live game state, merged from every reply, and of the master tables. All of it is static: screens come and
/// go, the state stays. The component carries what runs every frame.
/// <list type="bullet">
/// <item>ParamWatcher.cs: the state, readiness</item>
/// <item>ParamWatcher.Masters.cs: the 30 master tables</item>
/// <item>ParamWatcher.Merge.cs, ParamWatcher.Merge.People.cs: how replies change the state</item>
/// <item>ParamWatcher.Time.cs: stamina and dates</item>
/// <item>ParamWatcher.Characters.cs, ParamWatcher.Cards.cs: characters and cards by id</item>
/// <item>ParamWatcher.Items.cs: what the player owns, and what actions cost</item>
/// <item>ParamWatcher.Friends.cs: friends</item>
/// <item>ParamWatcher.Letters.cs: letters that phones have to draw anew</item>
/// <item>in Service, ParamWatcher.SetUp.cs and .Saves.cs: the first state, and the files it is kept in</item>
/// <item>in Shared, ParamWatcher.LevelWindow.cs: the window that shows how far the player is</item>
/// </list>
/// </summary>
public partial class ParamWatcher : Component
{
    public static ParamWatcher? s_inst;

    /// <summary>The live player object. A merge puts a new one here and empties the old one: ask anew each time.</summary>
    public static Json? player;

    /// <summary>Character id to that character's state. The ids are fixed at set-up.</summary>
    public static Json? charas;

    /// <summary>Set-up has begun.</summary>
    public static bool isSetUp;

    public static PlayerParam2 player2 = new();
    public static Json? loginBonus;

    /// <summary>A plain copy of the player object of the last reply that carried one.</summary>
    public static Json? playerInfo;

    /// <summary>Rewards and settings of the last reply that had some.</summary>
    public static Json rewards = Json.Array(), settings = new();

    public static Json? story;

    static bool isOK;

    static ParamWatcher() => World.Resetting += Forget;

    /// <summary>The stamina counters. BP comes back with time, counted from <see cref="bp_time"/>.</summary>
    public class PlayerParam2
    {
        public DateTime bp_time, bp_time0;
        public int bp, bp0, max_bp, cp, cp0, max_cp = 3, ep, ep0, max_ep;
    }

    /// <summary>The tables and the first state are there: screens may read.</summary>
    public static bool IsOK() => isOK;

    protected override void OnCreated()
    {
        if (s_inst == null)
            s_inst = this;
    }

    protected override void OnUpdate()
    {
        if (isOK && ReferenceEquals(s_inst, this))
            RecoverBP();
    }

    protected override void OnDestroyed()
    {
        if (!ReferenceEquals(s_inst, this))
            return;
        // The data stays, but a restart sets up anew from freshly read tables.
        isOK = isSetUp = false;
        s_inst = null;
    }

    static void Forget()
    {
        ReadMasters([]);
        s_inst = null;
        isOK = false;
        isSetUp = false;
        player2 = new();
        player = charas = loginBonus = playerInfo = story = friendStatus = friendList = null;
        rewards = Json.Array();
        settings = new();
        dicFriend = [];
        lastSelFriendCode = "";
        next_midnight = default;
    }

    static Json FirstPlayer()
    {
        var first = new Json { ["level"] = 1 };
        foreach (string counter in (string[])
            ["exp", "bp", "cp", "ep", "max_bp", "max_cp", "max_ep", "dLevel", "dExp", "dMax_bp", "dMax_cp"])
            first[counter] = 0;
        first["nickname"] = "";
        first["user_id"] = 0;
        first["user_code"] = 0;
        first["reward"] = new Json { ["card"] = Json.Array() };
        first["deck"] = new Json();
        first["member"] = new Json();
        return first;
    }

    static Json FirstState(MstChara row)
    {
        var state = new Json { ["mst_chara_id"] = row.mst_chara_id, ["chara_exp"] = 0, ["mst_persona_id"] = row.mst_persona_id };
        foreach (string counter in (string[])["persona_exp", "persona_spd_exp", "persona_skill_exp", "dp", "max_dp", "level"])
            state[counter] = 0;
        foreach (string level in (string[])["persona_level", "persona_spd_level", "persona_skill_level"])
            state[level] = 1;
        state["tokusei_lv"] = 0;
        state["hp"] = row.hp;
        state["atk"] = row.atk;
        state["def"] = row.def;
        state["spd"] = row.spd;
        foreach (string change in (string[])["dLevel", "dExp", "dPersona_level", "dPersona_exp", "dPersona_spd_level", "dPersona_spd_exp",
            "dPersona_skill_level", "dPersona_skill_exp", "dtokusei_lv", "dHp", "dAtk", "dDef", "dSpd", "dDp", "dMax_dp"])
            state[change] = 0;
        state["isDere"] = false;
        return state;
    }
}
