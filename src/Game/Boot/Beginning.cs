namespace GlassTide;

/// <summary>What has to be there before the first scene: the game's components, the pictures of the interface, the sounds.</summary>
public static class Beginning
{
    public static void Prepare()
    {
        ComponentTypes.Add(typeof(Beginning).Assembly);
        SceneFiles.Folder = Folders.Program;
        Sounds.AddFolder(Path.Combine(Folders.Program, "sounds"));
        Atlas.Load(Path.Combine(Folders.Program, "atlases", "ui.atlas"));
    }
}
