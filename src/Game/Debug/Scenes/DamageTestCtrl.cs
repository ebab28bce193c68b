using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>The hit effects that <see cref="DamageTestCtrl"/> goes through.</summary>
public sealed class DamageTestEffects : Component
{
    public EffectParam[] m_effects = [];

    [SceneRecord]
    public sealed class EffectParam
    {
        /// <summary>Templates: the effect on each target, and an optional one over the whole side.</summary>
        public SceneObject? m_effect, m_effectL;

        /// <summary>Frames of a magic from the effect's start to its hit.</summary>
        public int m_damageFrame;
    }

    protected override void OnDestroyed() => m_effects = [];
}

/// <summary>A developers' scene that plays hit effects on dummies, seen through the battle's camera.</summary>
public sealed class DamageTestCtrl : Component
{
    public const string Scene = "DamageTest";

    const string EffectNode = "SDCH_effect01", AreaNode = "BFX_01";
    const int Location = 1;
    const float ZoomSeconds = 1;

    public DamageTestEffects? m_effect;

    /// <summary>The right and the left dummy, the formations that they stand in, and the points that a zoom goes to.</summary>
    public SceneObject? m_R, m_L, m_posR, m_posL, m_zoomTargetR, m_zoomTargetL;

    /// <summary>The battlefield's camera whose angle is copied. It may be changed while the scene runs.</summary>
    public Camera? m_bgCam;

    [Required] public SceneObject m_mainCamRoot = null!;
    [Required] public Camera m_mainCam = null!;
    [Required] public BattleCamera2 m_camCtrl = null!;
    [Required] public SceneObject m_buttons = null!;
    public bool m_cameraShakeOn, m_cameraZoomOn;

    /// <summary>The test uses neither.</summary>
    public EffectSet? m_effectSet;

    [NotAuthored] public Light? m_bgLight;
    [NotAuthored] public int m_playIndex;

    Camera? m_currentBgCam;
    CameraShake2? m_camShake;

    /// <summary>The frame of the last play: there is at most one in a frame.</summary>
    int m_playFrame = -1;

    /// <summary>The state of one damage timer.</summary>
    public sealed class UpdateEffectParam
    {
        public int m_damageFrame;
        public bool m_damageDone;
    }

    /// <summary>Null without a list of effects.</summary>
    public DamageTestEffects.EffectParam? Current => m_effect ? m_effect.m_effects.ElementAtOrDefault(m_playIndex) : null;

    bool CanPlay => Current != null && m_playFrame != Clock.Frame;

    public static SceneObject? FindModelNode(SceneObject trans, string name) => CharCtrl2.FindModelNode(trans, name);

    /// <summary>Null for no components.</summary>
    public static SceneObject[]? ObjectsOf(IReadOnlyList<Component>? components) =>
        components is { Count: > 0 } ? [.. components.Select(component => component.Owner)] : null;

    /// <summary>Spawns a template on an attachment point; with <paramref name="nolink"/> only at its place.</summary>
    public static SceneObject EffectOn(SceneObject ef, SceneObject linker, bool nolink)
    {
        var copy = EffectMan.Spawn(ef, linker, nolink);
        if (!nolink)
            BUtil.MoveToLayer(copy, linker.Layer);
        return copy;
    }

    /// <summary>No target means both dummies.</summary>
    public void EffectOn(DamageTestEffects.EffectParam param, SceneObject? target, SceneObject? zoomTarget, SceneObject? posRoot) =>
        EffectOn(param, target ? new[] { target } : null, zoomTarget, posRoot);

    /// <summary>No targets mean both dummies.</summary>
    public void EffectOn(DamageTestEffects.EffectParam param, SceneObject[]? targets, SceneObject? zoomTarget, SceneObject? posRoot)
    {
        if (targets is not { Length: > 0 })
            targets = [.. new[] { m_R, m_L }.OfType<SceneObject>()];
        foreach (var target in targets)
        {
            if (param.m_effect)
                EffectOn(param.m_effect, FindModelNode(target, EffectNode) ?? target, false);
            StartTask(UpdateEffect(new UpdateEffectParam { m_damageFrame = param.m_damageFrame }));
        }
        if (param.m_effectL && posRoot && posRoot.Child(AreaNode) is { } area)
            EffectOn(param.m_effectL, area, false);
        if (m_cameraZoomOn && (zoomTarget ?? targets.FirstOrDefault()) is { } point)
            StartTask(Zoom(point.Position));
    }

    public void ShakeCamera()
    {
        if (m_camShake)
            m_camShake.DoShake();
    }

    protected override void OnStarted()
    {
        m_camShake = m_mainCam.Get<CameraShake2>();
        m_camCtrl.Init(Location);
        m_bgLight = SceneObject.All<Light>().FirstOrDefault();
    }

    protected override void OnUpdate()
    {
        FollowRig();
        m_buttons.Active = m_effect;
        if (Input.WasPressed(Key.Space))
            OnClickR();
        if (Input.WasPressed(Key.Enter))
            OnClickNext();
    }

    [Message] void OnClickR() => Play(m_R ? [m_R] : null, m_zoomTargetR, m_posR);
    [Message] void OnClickL() => Play(m_L ? [m_L] : null, m_zoomTargetL, m_posL);
    [Message] void OnClickRAll() => PlayOnSide(m_posR, m_zoomTargetR);
    [Message] void OnClickLAll() => PlayOnSide(m_posL, m_zoomTargetL);

    [Message]
    void OnClickNext()
    {
        if (!CanPlay)
            return;
        m_playIndex = (m_playIndex + 1) % m_effect!.m_effects.Length;
        Play(null, null, null);
    }

    void PlayOnSide(SceneObject? posRoot, SceneObject? zoomTarget)
    {
        if (posRoot)
            Play(ObjectsOf(posRoot.GetAllBelow<CharLinker>()), zoomTarget, posRoot);
    }

    void Play(SceneObject[]? targets, SceneObject? zoomTarget, SceneObject? posRoot)
    {
        if (!CanPlay)
            return;
        m_playFrame = Clock.Frame;
        EffectOn(Current!, targets, zoomTarget, posRoot);
    }

    void FollowRig()
    {
        if (m_bgCam && m_bgCam != m_currentBgCam)
            m_currentBgCam = m_camCtrl.ChangeAngle(m_bgCam);
        m_mainCamRoot.Position = m_camCtrl.position;
        m_mainCamRoot.Rotation = m_camCtrl.rotation;
        float viewportHeight = m_mainCam.Viewport.W;
        m_mainCam.FieldOfView = m_camCtrl.fieldOfView * viewportHeight;
        m_mainCam.Near = m_camCtrl.nearClipPlane;
        m_mainCam.Far = m_camCtrl.farClipPlane;
    }

    IEnumerator UpdateEffect(UpdateEffectParam timer)
    {
        if (timer.m_damageFrame > 0)
            yield return Wait.Seconds(timer.m_damageFrame / MagicData.FrameRate);
        if (m_cameraShakeOn)
            ShakeCamera();
        timer.m_damageDone = true;
    }

    IEnumerator Zoom(Vector3 point)
    {
        m_camCtrl.ZoomInDirect(point);
        yield return Wait.Seconds(ZoomSeconds);
        m_camCtrl.ZoomOut();
    }
}
