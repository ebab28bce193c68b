using System.Collections;

namespace GlassTide.Gallery;

/// <summary>The talk kit: the markup in the text window, then both kinds of choices.</summary>
sealed class Markup : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_markup")!.Copy();
}

/// <summary>A menu screen with its guide.</summary>
sealed class Guide : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_guide")!.Copy();
}

sealed class Caption : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_caption")!.Copy().GetBelow<SimpleTelop>()!.In();
}

/// <summary>Figures on a stage: walks, cameras, fades, the shade, and choosing one by touch.</summary>
sealed class Staging : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_staging")!.Copy();
}

/// <summary>2D panels.</summary>
sealed class Portraits : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_portraits")!.Copy();
}

sealed class Viewer : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_viewer")!.Copy();
}

/// <summary>Scene assets, props, labels and pictures.</summary>
sealed class SceneAssets : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_scene_assets")!.Copy();
}

sealed class CardPanels : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_card_panels")!.Copy();
}

/// <summary>A menu's controller that starts by itself, and either asks the guide about a place or plays a file of scripts/.</summary>
sealed class Rehearsal : ADVStd
{
    public string place = "", script = "";

    /// <summary>A task that does what the start of the game does for scripts.</summary>
    public static IEnumerator Prepare()
    {
        if (!ParamWatcher.IsOK())
            EndPoints.build_local_master(EndPoints.api_get_master);
        ADVCore.SetUp();
        while (!ADVCore.s_inst!.initOk)
            yield return null;
    }

    [Message] void AskGuide(string about) => GetGuideText(about);

    protected override void OnStarted() => StartTask(Begin());

    protected override void OnDestroyed()
    {
        GuideWin.DestWinChara(true);
        base.OnDestroyed();
    }

    protected override void RegisterOwn()
    {
        base.RegisterOwn();
        RegisterSel2();
    }

    IEnumerator Begin()
    {
        yield return Prepare();
        Init(() => ADVCore.ChangeMode(ADVCore.Mode.TOP, script.Length > 0 ? Play : () => AskGuide(place)));
    }

    void Play()
    {
        ADVCore.webview!.Run(File.ReadAllText(Rooms.File($"scripts/{script}")));
        ADVCore.JsCall(new Json { ["com"] = "rehearsal" });
    }
}
