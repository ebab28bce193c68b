using System.Numerics;

namespace GlassTide;

/// <summary>
/// The effect templates by name. Whoever loads one enters it, and removes it when he is done; they come out of a scene's bundles, so
/// all are forgotten when that scene goes.
/// </summary>
public sealed class EffectMan : Component
{
    readonly Dictionary<string, (SceneObject pref, int ref_c)> m_efdic = [];
    readonly List<int> m_emclLevels = [];
    int m_emclCurrentLevel = -1;

    public static EffectMan? s_inst { get; private set; }

    /// <summary>Of several templates with one name the first stays, and all are counted.</summary>
    public static void Entry(SceneObject? ef)
    {
        if (ef && s_inst)
            s_inst.m_efdic[ef.Name] = s_inst.m_efdic.TryGetValue(ef.Name, out var known) ? (known.pref, known.ref_c + 1) : (ef, 1);
    }

    public static void Remove(string? name)
    {
        if (string.IsNullOrEmpty(name) || !s_inst || !s_inst.m_efdic.Remove(name, out var known))
            return;
        if (known.ref_c > 1)
            s_inst.m_efdic[name] = (known.pref, known.ref_c - 1);
    }

    public static void Clear() => s_inst?.m_efdic.Clear();

    /// <summary>
    /// A copy of that effect on the linker, or null for an unknown name or a hidden linker. Nobody keeps track of it. It is the linker's
    /// child whatever <paramref name="nolink"/> says: only a scene's own set distinguishes the two.
    /// </summary>
    public static SceneObject? EffectOn(string? name, SceneObject? linker, bool nolink)
    {
        if (string.IsNullOrEmpty(name) || !s_inst || !s_inst.m_efdic.TryGetValue(name, out var known) || !known.pref)
            return null;
        if (linker && !linker.ActiveInScene)
            return null;
        var copy = known.pref.Copy(linker);
        if (linker)
            BUtil.MoveToLayer(copy, linker.Layer);
        copy.LocalPosition = Vector3.Zero;
        copy.LocalRotation = Quaternion.Identity;
        return copy;
    }

    /// <summary>Whether the scenes before are gone: until then their end would take along what is entered now.</summary>
    public static bool CheckEMCL() => !s_inst || s_inst.m_emclLevels.TrueForAll(level => level == s_inst.m_emclCurrentLevel);

    /// <summary>A copy at the linker's place: its child, or with <paramref name="nolink"/> on its own and as large as the linker.</summary>
    internal static SceneObject Spawn(SceneObject template, SceneObject linker, bool nolink)
    {
        var copy = template.Copy(nolink ? null : linker);
        (copy.LocalPosition, copy.LocalRotation, copy.LocalScale) =
            nolink ? (linker.Position, linker.Rotation, linker.LocalScale) : (Vector3.Zero, Quaternion.Identity, Vector3.One);
        return copy;
    }

    protected override void OnCreated()
    {
        if (!s_inst)
            s_inst = this;
    }

    protected override void OnDestroyed()
    {
        Clear();
        if (ReferenceEquals(s_inst, this))
            s_inst = null;
    }

    protected override void OnSceneLoaded(string scene)
    {
        if (s_inst != this)
            return;
        // Scenes have names, not numbers: the loads are counted instead.
        m_emclLevels.Add(++m_emclCurrentLevel);
        new SceneObject("EMCL").Add<EffectManCL>().SetLevel(m_emclCurrentLevel, EMCL_EndCB);
    }

    void EMCL_EndCB(int level) => m_emclLevels.Remove(level);
}

/// <summary>Lies in a scene only to go with it, and to empty the registry then.</summary>
public sealed class EffectManCL : Component
{
    int m_level = -1;
    Action<int>? m_endCB;

    public void SetLevel(int level, Action<int> endCB)
    {
        m_level = level;
        m_endCB = endCB;
    }

    protected override void OnDestroyed()
    {
        EffectMan.Clear();
        m_endCB?.Invoke(m_level);
    }
}
