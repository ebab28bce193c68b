namespace GlassTide;

/// <summary>Leads from the first scene to the title.</summary>
public class BootLoader2 : Component
{
    protected override void OnStarted()
    {
        ShippedData.Due().ForEach(name => ShippedData.Copy(name, name));
        var loader = SceneLoader.s_inst!;
        loader.KickoffBuiltinScene = "Title";
        loader.Go();
        loader.FadeIn(.4f);
    }
}
