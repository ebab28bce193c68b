using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace GlassTide.Builder.Figures;

/// <summary>Writes the state machines that lead from one move to the next, with the names that the game asks for.</summary>
static class Controllers
{
    static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Before the clips of poses: faces have moods of the same names.</summary>
    public const string Pose = "pose_";

    sealed class Plan(string start)
    {
        readonly JsonArray states = [], changes = [], clips = [];

        public string? Fallback { get; init; }
        public bool LatestTriggerWins { get; init; }

        public Plan Clips(string collection)
        {
            clips.Add(collection);
            return this;
        }

        public void State(string path, string clip, string tag = "normal", bool loop = false, string? next = null, float fade = .15f)
        {
            var state = new JsonObject { ["path"] = path, ["tag"] = tag, ["clip"] = clip, ["loop"] = loop, ["fade"] = fade };
            if (next != null)
                state["next"] = next;
            states.Add(state);
        }

        public void Change(string to, string? trigger = null, (string Name, int Value)? when = null, float fade = .12f)
        {
            var change = new JsonObject { ["to"] = to, ["fade"] = fade };
            if (trigger != null)
                change["trigger"] = trigger;
            if (when is { } condition)
                change["if"] = new JsonObject { [condition.Name] = condition.Value };
            changes.Add(change);
        }

        public string Text()
        {
            var all = new JsonObject { ["start"] = start, ["clips"] = clips, ["states"] = states, ["changes"] = changes };
            if (Fallback != null)
                all["fallback"] = Fallback;
            if (LatestTriggerWins)
                all["latestTriggerWins"] = true;
            return all.ToJsonString(Readable);
        }
    }

    /// <summary>
    /// For battles. Those on the left, all enemies, wait for states that end in L. Whatever somebody is killed by has a trigger of its
    /// own; the fallback shows the common end under that name. The game waits for the end of a fall, so while "dead_fl" is set nothing
    /// but another fall may begin.
    /// </summary>
    public static string Battle(bool isLeft)
    {
        const string Standby = "Base Layer.Standby";
        string side = isLeft ? "_L" : "_R";
        var standing = ("dead_fl", 0);
        var plan = new Plan(Standby) { Fallback = "Base Layer.SDCH_{trigger}_L", LatestTriggerWins = true };
        plan.State(Standby, "standby", loop: true);
        plan.State("Base Layer.SDCH_{trigger}_L", "dead");
        plan.Change(Standby, "standby", standing, .18f);
        plan.Change(Standby, "invocation_return", standing, .2f);

        Move("run", "Base Layer.Run", loop: true);
        Move("walk", "Base Layer.walk", loop: true);
        Move("guard", "Base Layer.guard", back: true);
        Move("side_step", "Base Layer.side_step", back: true);
        // The blow is held until the game takes it back.
        Move("invocation", "Base Layer.SDCH_invocation" + side, "attack", "attack", fade: .05f);
        Move("attack", "Attack.R_jab", "attack", "attack", back: true, fade: .05f);
        Move("magic", "Base Layer.magic", tag: "attack");
        Move("special", "Base Layer.special", tag: "attack");
        plan.State("Base Layer.win", "win", next: "Base Layer.win_on");
        plan.State("Base Layer.win_on", "win_on", loop: true);
        plan.Change("Base Layer.win", "win", standing, .12f);
        Move("damage", "Damage.Damage", "damage", "damage", back: true, fade: .04f);
        Move("damage_heavy", "Damage.damage_heavy", "damage_heavy", "damage", back: true, fade: .04f);
        plan.State("Damage.supine", "supine", "damage", loop: true);
        plan.State("Damage.Down", "dead", "damage", next: "Damage.supine");
        plan.Change("Damage.Down", "down", standing, .05f);
        Move("revival", "Damage.supine_revival", "revival", "damage", back: true);
        Move("dead", "Base Layer.SDCH_dead" + side, fade: .05f, falls: true);
        Move("dead_boss", "Base Layer.SDCH_dead_boss", "dead", fade: .05f, falls: true);
        Move("retreat", "Base Layer.SDCH_retreat_L", falls: true);
        Move("warp_out", "Base Layer.SDCH_warp_out" + side, fade: 0);
        Move("warp_in", "Base Layer.SDCH_warp_in" + side, fade: .05f);
        return plan.Text();

        void Move(string trigger, string path, string? clip = null, string tag = "normal", bool loop = false, bool back = false,
            float fade = .12f, bool falls = false)
        {
            plan.State(path, clip ?? trigger, tag, loop, back ? Standby : null, .18f);
            plan.Change(path, trigger, falls ? null : standing, fade);
        }
    }

    /// <summary>
    /// For talks: a pose is a gesture that carries its number as a tag, and then its last moment, held, with the next number.
    /// One that loops goes on until the next pose.
    /// </summary>
    public static string Talk(IEnumerable<Move> moves, string collection)
    {
        var plan = new Plan("Base Layer.stand_hold").Clips(collection);
        foreach (var move in moves)
        {
            string path = "Base Layer." + move.Name;
            plan.State(path, Pose + move.Name, $"{move.Pose}", loop: move.Loops, next: move.Loops ? null : path + "_hold", fade: .1f);
            plan.State(path + "_hold", Pose + move.Name + "_hold", move.Pose == 9999 ? "9999" : $"{move.Pose + 1}", loop: true);
            plan.Change(path, "trigger", ("pose", move.Pose), .3f);
        }
        return plan.Text();
    }

    /// <summary>For faces: each mood has a number, and that number plus 1000 when it speaks.</summary>
    public static string Face()
    {
        var plan = new Plan($"{Moods.First}");
        for (int i = 0; i < Moods.Names.Length; i++)
            foreach (bool speaks in new[] { false, true })
            {
                int shape = Moods.First + i + (speaks ? 1000 : 0);
                plan.State($"{shape}", Moods.Names[i] + (speaks ? "_talk" : ""), $"{shape}", loop: true);
                plan.Change($"{shape}", when: ("Shape", shape), fade: .12f);
            }
        return plan.Text();
    }

    /// <summary>How somebody stands whom nobody has given a part yet.</summary>
    public static string Alone()
    {
        var plan = new Plan("stand");
        plan.State("stand", Pose + "stand_hold", loop: true);
        return plan.Text();
    }
}
