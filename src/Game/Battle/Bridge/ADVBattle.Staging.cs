using System.Numerics;

namespace GlassTide;

// The cast on a page's stage, and the script camera, which draws over the fight.
public partial class ADVBattle
{
    const int ScriptCameraDepth = 53;

    /// <summary>Only <see cref="pvpFlipCam"/> draws it.</summary>
    const int MirroredLayer = 15;

    /// <summary>The depth that the script camera had before it was raised.</summary>
    float? camDepthBack;

    /// <summary>Follows the script camera, and shows opponents mirrored.</summary>
    [NotAuthored] public Camera? pvpFlipCam;

    /// <summary>The cameras of loaded assets and of extra assets: a mirrored special mirrors them.</summary>
    Camera? ldAsCam, exBgCam;

    void RegisterStaging()
    {
        Keyword("setpos", CmdFunc_SetPosBtl);
        Keyword("camera", CmdFunc_CameraBtl);
    }

    bool CmdFunc_SetPosBtl()
    {
        if ((Args.Text("posid") ?? Args.Text("name")) is not { } name || Staged(name) is not { } model)
            return Refuse();
        if (inIntervalSkill && name.StartsWith('W') && (inPVP || IsFlipped(name)))
            BUtil.MoveToLayer(model, MirroredLayer);
        ApplyTint(name, model);
        return CmdFunc_SetPos();

        static bool IsFlipped(string posId) => BattleCtrl2.s_inst && BattleCtrl2.s_inst.m_enemy.Any(unit => unit.m_posIdStr == posId && unit.GetFlipFlag);
    }

    bool CmdFunc_CameraBtl()
    {
        if (curCam)
            RestoreCamera(curCam);
        CmdFunc_Camera();
        pvpFlipCam?.Enabled = curCam;
        ShowHud(!curCam);
        if (!curCam)
            return true;
        camDepthBack = curCam.Depth;
        curCam.Depth = ScriptCameraDepth;
        curCam.Mask &= ~1;
        Mirror(curCam, flip);
        if (pvpFlipCam)
            Follow(pvpFlipCam, curCam);
        return true;
    }

    /// <summary>Switches the script camera off and forgets it.</summary>
    void DropCamera()
    {
        // Even without a camera: it is gone if another stage was to follow, and that was missing.
        ShowHud(true);
        if (!curCam)
            return;
        RestoreCamera(curCam);
        curCam.Enabled = false;
        curCam = null;
        pvpFlipCam?.Enabled = false;
        LeaveScriptCamerasOff();
    }

    /// <summary>The HUD belongs to the field. It is drawn later than a page's stage, and would lie over that.</summary>
    static void ShowHud(bool on)
    {
        if (BattleUI2.s_inst)
            BattleUI2.s_inst.m_uiCam.Enabled = on;
    }

    void RestoreCamera(Camera camera)
    {
        camera.Depth = camDepthBack ?? camera.Depth;
        camDepthBack = null;
        Mirror(camera, false);
    }

    void MakeFlipCamera()
    {
        pvpFlipCam?.Owner.Destroy();
        pvpFlipCam = new SceneObject(nameof(pvpFlipCam), Owner).Add<Camera>(camera => camera.Enabled = false);
        Mirror(pvpFlipCam, true);
    }

    /// <summary>Returns those of the cast whom it has brought back to <see cref="charInstPos"/>. Models in the holder's pool stay there.</summary>
    List<SceneObject> SeatCast()
    {
        var moved = new List<SceneObject>();
        foreach (var model in CastModels())
        {
            if (model.Parent is not { } holder || holder.Parent == charInstPos)
                continue;
            holder.SetParent(charInstPos, keepPose: false);
            holder.LocalPosition = Vector3.Zero;
            holder.LocalRotation = Quaternion.Identity;
            holder.LocalScale = Vector3.One;
            moved.Add(model);
        }
        return moved;
    }

    /// <summary>The models that stand in a holder of the cast.</summary>
    static IEnumerable<SceneObject> CastModels() => castDic.Keys.Select(Staged).OfType<SceneObject>().Where(model => ADVMovePos2.Of(model));

    static void ApplyTint(string name, SceneObject model) =>
        model.Get<CharaColor>()?.CharaColor_Set(dicChangeColor.GetValueOrDefault(name, CharaColor.Untinted));

    static void Mirror(Camera? camera, bool on)
    {
        if (!camera)
            return;
        camera.Get<CamFlip>()?.DestroyNow();
        if (on)
            camera.Owner.Add<CamFlip>(mirror => mirror.flip = true);
    }

    static void Follow(Camera mirror, Camera leader)
    {
        mirror.CopyFrom(leader);
        mirror.Clear = ClearMode.Depth;
        mirror.Mask = 1 << MirroredLayer;
        mirror.Depth = leader.Depth + 1;
    }
}
