namespace GlassTide;

public partial class EndPoints
{
    /// <summary>How a battle ended, for the operations that reward it.</summary>
    public class battlewin_arg
    {
        /// <summary>The values of <see cref="result"/>.</summary>
        public const int Won = 1, Lost = 2, GaveUp = 3;

        public string battle_id = "", mvp = "";
        public string[] alive = [], skill = [], killenemies = [], advantages = [];
        public bool special_end, is_monolith_destroyed;
        public int overkill, result, monolith_hp, resthp;
        public long raid_hp, hiscore, damage;
        public float limittime, cleartime;

        /// <summary>What a game server is sent about trainings and, with the result, of duels.</summary>
        internal Json ToKeys(bool withResult)
        {
            var keys = new Json
            {
                ["battle_id"] = battle_id,
                ["overkill"] = overkill,
                ["alive"] = Strings(alive),
                ["special_end"] = Flag(special_end),
                ["skill"] = Strings(skill),
                ["mvp"] = mvp,
            };
            if (killenemies is { Length: > 0 })
                (keys["killcount"], keys["killenemies"]) = (killenemies.Length, Strings(killenemies));
            if (withResult)
                keys["result"] = result;
            keys["limittime"] = limittime;
            return keys;
        }
    }
}
