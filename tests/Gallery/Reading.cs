/*
 * Builds a scrolling HTML page from a scene written here as text. Build first finds the content
 * folder, since the atlas and the page's folder are both looked up beneath it, then offers the
 * scene under a path and loads it by its bare name.
 */
using GlassTide.Desktop;

namespace GlassTide.Gallery;

/// <summary>A page to be read: everything that its HTML may hold, in a view that scrolls.</summary>
sealed class Reading : IExhibit
{
    public void Build()
    {
        SceneFiles.Folder = ContentFolder.Find();
        Atlas.Load(Path.Combine(SceneFiles.Folder, "atlases", "ui.atlas"));
        // Replaces the opening of outside addresses with a log line, so a click on such a link
        // shows in the console as information and does not count as a fault.
        VisiblePage.OpenOutside = static address => Log.Info($"The player is asked whether to open {address}");
        // The names after # refer to objects of this same scene, so bar and thumb must be renamed
        // together with their references.
        SceneFiles.Offer("scenes/Reading.xml", $"""
            <scene>
              <object name="eye" at="0,0,-10"><Camera orthographic="true" background="#24408f"/></object>
              <object name="root"><UiRoot/>
                <object name="glass"><Sprite picture="panel_milk" width="800" height="600"/></object>
                <object name="view">
                  <Panel clips="true" clipSize="720,540" softness="0,10" depth="1"/><ScrollView verticalBar="#bar"/>
                  <object name="page" at="-350,250"><VisiblePage width="690" pivot="TopLeft" first="reading.html" folder="{Path.Combine(SceneFiles.Folder, "pages", "gallery")}"/></object>
                </object>
                <object name="bar" at="375,0"><Sprite picture="scroll_bed" width="12" height="520"/>
                  <object name="thumb"><Sprite picture="scroll_thumb" width="12" height="100"/></object>
                  <ScrollBar thumb="#thumb" shown="Always"/></object>
              </object>
            </scene>
            """);
        Scenes.Load("Reading");
    }
}
