/*
 * Builds a page of sound buttons from the folders on disk and plays what is clicked. Build walks
 * the folders, writes a label or button for each entry into one scene text, offers that text as a
 * scene file and loads it. Each button then carries a SoundButton, which finds its sounds by the
 * bank name written into the scene.
 */
using System.Text;

namespace GlassTide.Gallery;

/// <summary>Every sound as a button, a column or more for each folder. What loops stops at the second click; a singer goes through all calls.</summary>
sealed class AllSounds : IExhibit
{
    const int Rows = 27, Width = 158, Height = 21;

    readonly StringBuilder scene = new();
    int cell;

    public void Build()
    {
        string calls = Path.Combine(Folders.Program, "bundles"); // a battle's, before they are packed
        Sounds.AddFolder(calls);
        // Sorted by ordinal so that the order is the same on every machine; the calls come last.
        foreach (string folder in Directory.EnumerateDirectories(Path.Combine(Folders.Program, "sounds")).Order(StringComparer.Ordinal).Append(calls))
        {
            Place("", $"<Label size=\"13\" colour=\"$gold\" text=\"{Path.GetFileName(folder)}\" pivot=\"Left\"/>");
            foreach (string file in Directory.EnumerateFiles(folder, "*" + SoundBank.Ending, SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                AddButton(Path.GetFileName(file)[..^SoundBank.Ending.Length]);
        }
        SceneFiles.Offer("scenes/Sounds.xml", $"""
            <scene>
              <object name="eye" at="0,0,-10"><Camera orthographic="true" background="#24408f"/></object>
              <object name="root"><UiRoot/>{scene}</object>
            </scene>
            """);
        Scenes.Load("Sounds");
    }

    void AddButton(string name) => Place(name, $"""
        <Sprite picture="field" width="{Width - 4}" height="{Height - 2}" pivot="Left" depth="-1"/>
        <Button tap="OnTap" hoverTint="#ffe9b0"/>
        <SoundButton bank="{name}"/>
        <object name="text" at="8,0">
          <Label size="11" colour="$ink" text="{name}" width="{Width - 20}" height="18" overflow="Shrink" pivot="Left"/>
        </object>
        """);

    void Place(string name, string content)
    {
        // Cells fill a column downwards before the next begins. Cell 30 is column 1, row 3: x =
        // -564 + 162 = -402, y = 302 - 63 = 239. Folder labels take a cell too.
        scene.AppendLine($"<object name=\"{name}\" at=\"{-564 + cell / Rows * (Width + 4)},{302 - cell % Rows * Height}\">{content}</object>");
        cell++;
    }
}

sealed class SoundButton : Component
{
    public string Bank = "";

    PlayingSound? playing;
    int next;

    [Message]
    void OnTap()
    {
        // A sound still heard is faded out and nothing new begins; one that has ended by itself
        // doesn't cost a click.
        if (playing is { Sounding: true })
        {
            playing.Stop(0.3f);
            playing = null;
            return;
        }
        // The slash keeps out banks whose names merely begin alike. The count goes on from click
        // to click, and the remainder leads from the last name back to the first.
        var names = Sounds.Names.Where(name => name == Bank || name.StartsWith(Bank + "/", StringComparison.Ordinal)).ToList();
        playing = Sounds.Play(names[next++ % names.Count]);
    }
}
