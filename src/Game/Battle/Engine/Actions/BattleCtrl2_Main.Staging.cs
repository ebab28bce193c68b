using scopeID = GlassTide.MagicData.scopeID;

namespace GlassTide;

// The look of an attack: its animation, effects and sound, and where the camera zooms for a special.
public partial class BattleCtrl2_Main
{
    /// <summary>An enemy's position number may carry this offset.</summary>
    const int EnemyPositionOffset = 100;

    /// <summary>A duel numbers the members of a chain as they strike, since the AI has no taps to number.</summary>
    readonly List<SceneObject> m_pvpComboCountsP = [], m_pvpComboCountsE = [];

    public void _DamageStart(ActionUpdateParam2 param)
    {
        param.m_sec = 0;
        if (!param.m_exe || !param.m_magic)
            return;
        var magic = param.m_magic;
        param.m_exe.DoAction(param.m_mainTargets, magic, param.m_mainTargets.Length > 0 && !Transforms(param));
        if (Info.isPVP && param.m_isCombo && !magic.IsAssist)
            ShowPvpLinkPoint(param);

        if (!magic.m_damageEffectL)
            _DamageEffectOnChara(param);
        else if (AreaAnchorOf(param) is { } anchor)
            EffectMan.EffectOn(magic.m_damageEffectL.Name, anchor, true);
        if (magic.m_damageSe_ID != "")
            VOXEMan.Play(magic.m_damageSe_ID);
    }

    /// <summary>Whether the magic turns the acting fighter into somebody else.</summary>
    static bool Transforms(ActionUpdateParam2 param) => param.Info is { m_metamorId.Length: > 0 };

    /// <summary>Shows the magic's effect on its targets; that of a helping magic only on those whom its status reaches.</summary>
    public static void _DamageEffectOnChara(ActionUpdateParam2 param)
    {
        var magic = param.m_magic;
        if (!magic || !magic.m_damageEffect)
            return;
        var conditions = magic.m_type != MagicData.typeID.attack && magic.m_status != CharaInfo.Status.None ? param.Info?.m_magic_status : null;
        foreach (var target in param.m_mainTargets)
            if (conditions == null || target.CheckStatusScope(magic.m_status, conditions.m_statusScope, param.m_exe.m_playerSide, true, true))
                EffectMan.EffectOn(magic.m_damageEffect.Name, target.GetEffect01() ?? target.Owner, true);
    }

    /// <summary>A magic whose two statuses go to different sides has to be seen on the whole field.</summary>
    public static bool IsCameraZoom(MagicInfo? minfo) => minfo != null && (minfo.m_magic_sub_status.m_status == CharaInfo.Status.None
        || minfo.m_magic_status.m_scope.AimsAtEnemies() == minfo.m_magic_sub_status.m_scope.AimsAtEnemies());

    /// <summary>Returns whether it found something to zoom in on.</summary>
    public static bool _CameraZoomIn(ActionUpdateParam2 param)
    {
        if (ZoomAnchorOf(param) is not { } anchor)
            return false;
        if (Ctrl.m_mainCam.Owner.GetAbove<BattleFraming>() is { } framing)
            framing.Aim(Transforms(param) ? [.. param.m_mainTargets, param.m_exe] : param.m_mainTargets);
        Ctrl.CameraZoomIn(anchor.Position, true);
        return true;
    }

    /// <summary>The slot that the camera looks at for a single target: neighbours share one, so that the picture stays full.</summary>
    public static int ZoomSlot(bool targetIsPlayer, int posNo)
    {
        if (targetIsPlayer)
            return posNo switch { 1 => 1, 4 or 5 => 5, _ => 2 };
        int slot = posNo > EnemyPositionOffset ? posNo - EnemyPositionOffset : posNo;
        return (slot - 1) % 3 == 0 ? slot : slot - 1;
    }

    static SceneObject? ZoomAnchorOf(ActionUpdateParam2 param)
    {
        var magic = param.m_magic;
        bool targetSide = !param.m_exe.m_playerSide;
        if (magic.m_damageEffectL)
            return Ctrl.GetZoomPosition(CoversPlayers(param));
        if (!(magic.IsSpecial || magic.IsSynchro) || !magic.m_scope.IsPlainEnemy())
            return null;
        return param.m_mainTargets switch
        {
            [] => null,
            [var target] => Ctrl.GetCharaPosition(targetSide, Info.isPVP ? 1 : ZoomSlot(targetSide, target.posNo)),
            _ => Ctrl.GetZoomPosition(targetSide),
        };
    }

    static void ZoomOut(ActionRun run)
    {
        if (run.IsZoomedIn && BattleCtrl2.s_inst)
            Ctrl.CameraZoomOut();
        run.IsZoomedIn = false;
    }

    static SceneObject? AreaAnchorOf(ActionUpdateParam2 param) => CoversPlayers(param) ? Ctrl.m_playerLargeMagicEffectPos : Ctrl.m_enemyLargeMagicEffectPos;

    static bool CoversPlayers(ActionUpdateParam2 param) =>
        param.m_exe.m_playerSide ? param.m_magic.m_scope is scopeID.friend or scopeID.friendAll or scopeID.myself : param.m_magic.m_scope.IsPlainEnemy();

    List<SceneObject> PvpLinkPoints(bool playerSide) => playerSide ? m_pvpComboCountsP : m_pvpComboCountsE;

    void ShowPvpLinkPoint(ActionUpdateParam2 param)
    {
        int assistsBefore = param.m_assistIs ? param.m_assistNo - 1 : 0;
        int place = param.m_linkCount - assistsBefore;
        if (place >= 1)
            TouchInput.DispLinkPoint(param.m_exe, place - 1, PvpLinkPoints(param.m_exe.m_playerSide));
    }
}
