/*
 * Carries the way back out of a battle across a scene change. Exec stores the destination in
 * static fields and loads the scene; OnStarted then frees textures and moves on to that
 * destination. The statics have to be filled before the load, since OnStarted reads nothing else.
 */
namespace GlassTide;

/// <summary>The empty scene between a battle and the screen that started it: the battle's assets are freed before that screen loads its own.</summary>
public class BtlNextSc : Component
{
    public const string Scene = "BtlNext";

    public static bool m_fromCommu;
    public static string m_backToSceneName = "";

    static BtlNextSc() => World.ResetsStaticsOf(typeof(BtlNextSc));

    public class ExecParam
    {
        public bool m_fromCommu;
        public string m_backToSceneName = "";
    }

    public static void Exec(BattleInfo2 inf) => Exec(new ExecParam { m_fromCommu = inf.fromCommu, m_backToSceneName = inf.backToSceneName });

    public static void Exec(ExecParam param)
    {
        m_fromCommu = param.m_fromCommu;
        m_backToSceneName = param.m_backToSceneName;
        Scenes.Load(Scene);
    }

    protected override void OnStarted()
    {
        Texture.FreeForgotten();
        // Home is used only when neither way back is given.
        if (m_backToSceneName == "" && !m_fromCommu)
        {
            Log.Warn($"The battle names no screen to return to, so it ends at home: fill {nameof(BattleInfo2)}.{nameof(BattleInfo2.backToSceneName)}");
            m_backToSceneName = MyPageV2Kicker.Scene;
        }
        // The flag wins over the name: with both set, the name is ignored.
        if (m_fromCommu)
            SceneLoader.s_inst!.GoCommuSelect();
        else
            SceneLoader.s_inst!.GoTo(m_backToSceneName);
    }
}
