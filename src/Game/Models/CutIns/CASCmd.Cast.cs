namespace GlassTide;

/// <summary>A command for somebody of the cast. Whatever he lacks for it, it does nothing.</summary>
public abstract class CASCastCmd : CASCmd
{
    /// <summary>The object with his <see cref="CastCtrl"/>; if none is named, the actor is meant.</summary>
    public SceneObject? target_t;

    public sealed override void Exec()
    {
        var cast = target_t is null ? seq.atChr : target_t.Get<CastCtrl>();
        if (cast && cast.go)
            Exec(cast, cast.go);
    }

    protected abstract void Exec(CastCtrl cast, SceneObject model);
}

/// <summary>Shows another set of props.</summary>
public sealed class CASCmdCADSet : CASCastCmd
{
    public string id = "";

    protected override void Exec(CastCtrl cast, SceneObject model) => cast.cadset?.Set(id);
}

public sealed class CASCmdEffectOn : CASCastCmd
{
    public string linker_name = "";
    [Required] public SceneObject effect = null!;
    public bool noLink;

    protected override void Exec(CastCtrl cast, SceneObject model) => seq.EffectOn(effect, cast.linker?.GetLinker(linker_name), noLink);
}

/// <summary>Lets him blush, or stop it.</summary>
public sealed class CASCmdFaceColAnim : CASCastCmd
{
    public string id = "";

    protected override void Exec(CastCtrl cast, SceneObject model) => model.Get<ClipPlayer>()?.Play(id);
}

public sealed class CASCmdFacialAnim : CASCastCmd
{
    public string id = "";

    protected override void Exec(CastCtrl cast, SceneObject model) => model.Send("Facial", id);
}

/// <summary>A pose and a face out of the table of a <see cref="CASequence_c"/>; other sequences have none.</summary>
public sealed class CASCmdPlayAnimeSet : CASCastCmd
{
    public string id = "";

    protected override void Exec(CastCtrl cast, SceneObject model)
    {
        if ((seq as CASequence_c)?.charaAnimeSet?.Get(id) is not { } entry)
            return;
        if (!string.IsNullOrEmpty(entry.param))
            model.Send("SetPose", entry.value);
        if (!string.IsNullOrEmpty(entry.face))
            model.Send("Facial", entry.face);
    }
}

/// <summary>Gives body and face other state machines until the sequence ends. That of the body needs a state tagged "9999".</summary>
public sealed class CASCmdSetAnimCtrl : CASCastCmd
{
    [Authored] public AnimatorController? controller, faceController;

    // Looked up at once: a template is read while its bundle is open, but may play when that is closed.
    [Names("animator")]
    public string controller_name { get; set => controller = AnimatorController.Loaded(field = value) ?? controller; } = "";

    [Names("animator")]
    public string faceController_name { get; set => faceController = AnimatorController.Loaded(field = value) ?? faceController; } = "";

    protected override void Exec(CastCtrl cast, SceneObject model)
    {
        if (controller != null)
            cast.anim?.Controller = controller;
        if (faceController != null)
            cast.Face?.Controller = faceController;
    }
}
