namespace GlassTide;

public partial class StageInfo
{
    public partial class Enemy
    {
        /// <summary>What an <see cref="Action"/> looks at: its own HP in percent, how many stand on either side, or its shape.</summary>
        public enum Func { NONE, HP, PLAYER, ENEMY, METAMOR }

        public enum Type { UNDER, OVER, EQUAL }

        /// <summary>One step of an enemy's script: how eager it is for its special, by how the fight goes.</summary>
        public class Action(
            int step, string? func, string? type, int param, int value, int sp_rate_true, int sp_rate_false, string escape, int stepback,
            string? target)
        {
            static readonly Words<Func> Funcs = new(Func.NONE,
                ("none", Func.NONE), ("hp", Func.HP), ("player", Func.PLAYER), ("enemy", Func.ENEMY), ("metamor", Func.METAMOR));

            static readonly Words<Type> Types = new(Type.EQUAL, ("under", Type.UNDER), ("over", Type.OVER), ("equal", Type.EQUAL));

            public int m_step = step;
            public Func m_func = GetFunc(func);
            public Type m_type = GetType(type);

            /// <summary>Below 0 the test always passes.</summary>
            public int m_param = param;

            public int m_escape_value = value, m_sp_rate_true = sp_rate_true, m_sp_rate_false = sp_rate_false;
            public string m_escape = escape;

            /// <summary>The number of the action that follows, from 1; 0 for the next one.</summary>
            public int m_stepback = stepback;

            public string? m_target = target;

            public static Func GetFunc(string? word) => Funcs.Value(word);

            public static Type GetType(string? word) => Types.Value(word);

            public bool TypeParam(int value) => m_param < 0 || m_type switch
            {
                Type.UNDER => value < m_param,
                Type.OVER => value > m_param,
                _ => value == m_param,
            };
        }
    }
}
