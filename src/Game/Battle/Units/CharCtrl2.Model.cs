using System.Collections;
using System.Numerics;
using Element = GlassTide.PersonalityInfo.Element;

namespace GlassTide;

public partial class CharCtrl2
{
    /// <summary>Seconds from one pulse of an effect to the next.</summary>
    const float ReadyEffectInterval = 23 / 30f, LastBossAuraInterval = 20 / 30f, AuraInterval = 8 / 30f;

    const float CaptainMarkDelay = 0.25f;

    /// <summary>Yaw of the model's plane, in degrees.</summary>
    const float PlaneYaw = 270, FlippedPlaneYaw = 90;

    FighterLook? m_look;
    float m_activeTimeEffectSec, m_idleEffectSec;

    /// <summary>The touch pulse: peak scale, seconds gone by, and seconds in all.</summary>
    float touchActSc, touchActTc, touchActTime;

    /// <summary>The triggers of the fighters' animator controllers.</summary>
    static class Motion
    {
        public const string Standby = "standby", Run = "run", Walk = "walk", Damage = "damage", Win = "win";
        public const string Invocation = "invocation", InvocationReturn = "invocation_return";
        public const string WarpOut = "warp_out", WarpIn = "warp_in";
        public const string Dead = "dead", BossDead = "dead_boss", Retreat = "retreat";

        /// <summary>A bool: while it is set, nothing interrupts the fall.</summary>
        public const string DeadFlag = "dead_fl";
    }

    public bool GetFlipFlag => m_model && m_model.m_flip;
    public string GetSDModelName => m_model ? m_model.m_assetName : "";
    public bool IsVanished => m_vanished;

    Animator? ModelAnimator => m_model && m_model.m_meca && m_model.m_meca.animator ? m_model.m_meca.animator : null;

    public SceneObject? GetCenter() => m_model ? m_model.m_center01 : null;

    public SceneObject? GetCenter02() => m_model ? m_model.m_center02 : null;

    public SceneObject? GetFace02() => m_model ? m_model.m_face02 : null;

    public SceneObject? GetEffect01() => m_model ? m_model.m_effect01 : null;

    public void Disp(bool flag)
    {
        if (!m_model || !m_model.m_top)
            return;
        m_model.m_top.Active = flag;
        // The figure is drawn by the model's own object, which the top lies below.
        foreach (var renderer in m_model.Owner.GetAllBelow<MeshRenderer>(inactiveToo: true))
            renderer.Enabled = flag;
    }

    /// <summary>Swaps the model and rebuilds the stats from it. Returns the previous model, switched off.</summary>
    public SDModel? SetSDModel(SDModel? sdmodel, string? growId, bool doReposition)
    {
        if (!sdmodel)
            return null;
        var previous = m_model;
        if (previous)
            previous.Owner.Active = false;
        m_model = sdmodel;
        sdmodel.Owner.Active = true;
        if (m_look)
            m_look.Fit(sdmodel, IsBoss);
        ResetTokuseiParam();
        ApplyAppliedTokuseiPriority(growId);
        ResetBaseParam(true);
        ApplyAppliedTokusei(growId);
        ReapplyAppliedSkill(true);
        if (doReposition)
            reposition();
        return previous;
    }

    public void SDModelColor(int r, int g, int b)
    {
        if (!m_model)
            return;
        foreach (var renderer in m_model.Owner.GetAllBelow<MeshRenderer>(inactiveToo: true))
            foreach (var part in renderer.Parts)
                part.Material.Colour = new Colour(r / 255f, g / 255f, b / 255f);
    }

    /// <summary>The action's damage phase begins: the unit winds up, and its targets are marked.</summary>
    public void DoAction(CharCtrl2[]? targets, MagicData? magic, bool animOn)
    {
        if (targets == null || !magic)
            return;
        if (animOn)
            StartActionAnim();
        b_attack = true;
        b_touch = false;
        if (magic.m_type == MagicData.typeID.attack)
            foreach (var target in targets)
                target.ShowAim(this);
        if (m_playerSide)
            return;
        if (!IsSpecialMove(magic))
            PlayVoice("Attack");
        ShowSpecialWarning(false);
    }

    public void StartActionAnim() => Trigger(Motion.Invocation);

    public void Cheer() => Trigger(Motion.Win);

    public void EndActionAnim() => Trigger(Motion.InvocationReturn);

    public void CBAttackEnd()
    {
        b_attack = false;
        EndActionAnim();
    }

    /// <summary>One pulse of the side's ready effect.</summary>
    public void AttackEffect()
    {
        if (BattleCtrl2.s_inst is { } battle && battle)
            ShowEffect(m_playerSide ? battle.m_playerActionEffectName : battle.m_enemyActionEffectName);
    }

    /// <summary>Lets the model swell to the scale <paramref name="sc"/> and back within <paramref name="t"/> seconds.</summary>
    public void StartTouchAction(float sc, float t)
    {
        touchActSc = sc;
        touchActTc = 0;
        touchActTime = t;
    }

    public IEnumerator DispCaptainMark()
    {
        if (!m_captain_mark)
            yield break;
        yield return Wait.Seconds(CaptainMarkDelay);
        ShowCaptainMark(true);
    }

    /// <summary>Destroys the spawned effects on the object and below it. The captain's mark stays: it is made only once.</summary>
    public void ClearEffect(SceneObject? obj)
    {
        if (!obj)
            return;
        foreach (var marker in obj.GetAllBelow<AutoDestroyMaterials>(inactiveToo: true))
            if (marker.Owner != m_captain_mark)
                marker.Owner.DestroyNow();
    }

    public void ClearEffectAll()
    {
        ClearEffect(GetEffect01());
        ClearEffect(Owner);
    }

    public void Vanish()
    {
        m_vanished = true;
        Owner.Active = false;
    }

    /// <summary>Keeps the overlay over the unit, and hides it while the unit is off screen.</summary>
    public void UpdateCharaUI()
    {
        if (!m_ui || !BattleCtrl2.s_inst || !BattleCtrl2.s_inst.m_mainCam || !BattleUI2.s_inst || !BattleUI2.s_inst.m_uiCam)
            return;
        var seen = BattleCtrl2.s_inst.m_mainCam.WorldToViewport(PositionOf(m_model ? m_model.m_gauge02 : null));
        bool visible = seen is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 };
        if (visible != m_ui.m_visible)
        {
            m_ui.m_visible = visible;
            m_ui.Owner.Active = visible;
        }
        if (visible)
            m_ui.m_pos = BattleUI2.s_inst.m_uiCam.ViewportToWorld(seen) with { Z = 0 };
        m_ui.Owner.Position = m_ui.m_pos;
        m_ui.StayBelowRaidBar();
    }

    public void DestroyCharaUI()
    {
        if (m_ui)
            m_ui.Owner.Destroy();
    }

    /// <summary>Does nothing: each status slot sets its own icon.</summary>
    public void SetIcons() { }

    public static void SetStandbyAnim(SceneObject go)
    {
        if (go.Get<Animator>() is { } animator)
            StandUp(animator);
    }

    /// <summary>A child by name or path, or else the first that the same search finds below the children, in their order.</summary>
    public static SceneObject? FindModelNode(SceneObject trans, string name) =>
        trans.Child(name) ?? trans.Children.Select(child => FindModelNode(child, name)).FirstOrDefault(found => found is not null);

    public SceneObject? FindBone(string name) => FindModelNode(Owner, name);

    public SceneObject? FindChildForSDCHMove() => FindBone("SDCH_move");

    public static bool CheckCharaListIn(CharCtrl2 cc, LinkedList<CharCtrl2> list) => list.Contains(cc);

    void FaceOpponents()
    {
        if (!m_model || !m_model.m_plane)
            return;
        bool flipped = GetFlipFlag;
        var turn = m_model.m_plane.LocalRotation;
        float yaw = flipped ? FlippedPlaneYaw : PlaneYaw;
        // X and Z are parts of a quaternion, so a degree at most: however the plane leant before, it stands upright again.
        m_model.m_plane.LocalAngles = new Vector3(turn.X, yaw, turn.Z);
        if (m_model.m_facing)
        {
            m_model.m_facing.LocalAngles = new Vector3(0, (m_playerSide ? -m_turn : m_turn) - yaw, 0);
            // People move to be seen from their left. On the other side only their mirror image keeps the weapon away from the face.
            m_model.m_facing.LocalScale = new Vector3(flipped ? -1 : 1, 1, 1);
        }
        Place(m_model.m_center02, m_model.m_center02LocalPosition);
        Place(m_model.m_gauge02, m_model.m_gauge02LocalPosition);
        Place(m_model.m_face02, m_model.m_face02LocalPosition);
        Place(m_model.m_effect01, m_model.m_effect01LocalPosition);

        void Place(SceneObject? node, Vector3 initial)
        {
            if (node)
                node.LocalPosition = flipped ? node.LocalPosition with { X = -initial.X } : initial;
        }
    }

    void ShowAim(CharCtrl2 attacker)
    {
        if (m_look)
            m_look.Attacker = attacker.m_look;
        ShowEffect(attacker.m_playerSide ? FightEffect.PlayerAim : FightEffect.EnemyAim);
    }

    void ShowReadyEffectSoon() => m_activeTimeEffectSec = ReadyEffectInterval;

    void UpdateReadyEffect()
    {
        if (IsDead() || !IsActiveTimeFull || IsHelpless() || Fight.IsQuestResultExist())
            return;
        m_activeTimeEffectSec += Clock.Delta;
        if (m_activeTimeEffectSec < ReadyEffectInterval)
            return;
        AttackEffect();
        m_activeTimeEffectSec = 0;
    }

    void UpdateTouchPulse()
    {
        if (b_attack || !m_model || !m_model.m_plane)
            return;
        if (touchActTime != 0)
            touchActTc += Clock.Delta;
        if (touchActTc >= touchActTime)
            touchActTime = 0;
        float pulse = touchActTime == 0 ? 0 : 1 - MathF.Abs(2 * touchActTc / touchActTime - 1);
        var scale = new Vector3(1 + pulse * (touchActSc - 1));
        // Writing it marks every bone below as moved.
        if (m_model.m_plane.LocalScale != scale)
            m_model.m_plane.LocalScale = scale;
    }

    void UpdateIdleAura()
    {
        if (m_playerSide || IsDead() || !m_moveIn || (!IsBoss && GetCharaType() != CharaInfo.Type.Spirit))
            return;
        float interval = IsLastBoss ? LastBossAuraInterval : AuraInterval;
        m_idleEffectSec += Clock.Delta;
        if (m_idleEffectSec < interval)
            return;
        m_idleEffectSec %= interval;
        ShowEffect(IsLastBoss ? "cha_sd_bossaura01" : IsBoss ? "cha_sd01_w" : AuraOf(m_element));
    }

    static string AuraOf(Element element) => element switch
    {
        Element.Magic => "cha_sd01_b",
        Element.Military => "cha_sd01_r",
        Element.Spirit => "cha_sd01_y",
        Element.Light => "cha_sd01_l",
        Element.Darkness => "cha_sd01_d",
        _ => "cha_sd01_",
    };

    void ShowCaptainMark(bool show)
    {
        if (m_captain_mark)
            m_captain_mark.Active = show;
    }

    /// <summary>Spawns an effect that follows the unit, at its feet.</summary>
    SceneObject? ShowEffect(string name) => BattleCtrl2.ShowEffect(name, Owner, false);

    SceneObject? ShowEffectOnBody(string name) => BattleCtrl2.ShowEffect(name, GetEffect01(), false);

    Vector3 PositionOf(SceneObject? node) => node ? node.Position : Owner.Position;

    void Trigger(string motion)
    {
        if (ModelAnimator is { } animator)
            animator.Trigger(motion);
    }

    bool HasPlayed(AwaitedState state) => ModelAnimator is { Current: var now } && state.Is(now.Hash) && now.Time >= 1;

    void StandUp()
    {
        if (ModelAnimator is { } animator)
            StandUp(animator);
    }

    static void StandUp(Animator animator)
    {
        animator.Set(Motion.DeadFlag, false);
        animator.Trigger(Motion.Standby);
    }

    /// <summary>
    /// An animator state whose end the unit waits for. Its path ends in the side that the controller was made for, which need not be the
    /// unit's: a player's monolith borrows an enemy's figure.
    /// </summary>
    readonly struct AwaitedState(string motion)
    {
        readonly int plain = Hash(motion), left = Hash($"{motion}_L"), right = Hash($"{motion}_R");

        public bool Is(int hash) => hash == plain || hash == left || hash == right;

        static int Hash(string state) => Animator.Hash($"Base Layer.SDCH_{state}");
    }
}
