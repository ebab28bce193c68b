/*
 * Builds a small screen from widget markup, starts it and gives derived tests the means to inspect
 * it. Show places the markup beside an object "Ear", whose KitEar component turns each message it
 * receives into a string. Tests then act on the screen, and read the messages in order through
 * Heard and the widgets through The and PlaceOf.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>A test of the interface kit on a screen that it writes itself. The object "Ear" notes the messages that it gets.</summary>
public abstract class KitTest : ServicesTest
{
    protected static List<string> Heard => The<KitEar>("Ear").Heard;

    protected void Show(string widgets)
    {
        // The scene names KitEar as an element, so the assembly that holds the class is added
        // before Start reads the scene.
        ComponentTypes.Add(typeof(KitEar).Assembly);
        SceneFiles.Offer("scenes/kit.xml", $"""<scene><use template="screen"><object name="Ear"><KitEar/></object>{widgets}</use></scene>""");
        Start("kit");
    }

    protected static T The<T>(string name) where T : class => SceneObject.Find(name)!.Get<T>()!;

    protected static string Times(int count, Func<int, string> widget) => string.Concat(Enumerable.Range(0, count).Select(widget));

    /// <summary>From the middle of the screen, in whole units.</summary>
    protected static Vector2 PlaceOf(string name) => Vector2.Round(SceneObject.Find(name)!.Position.AsVector2() * Screen.Height / 2);

    protected static Vector2 OnScreen(float x, float y) => new(Screen.Width / 2f + x, Screen.Height / 2f + y);
}

sealed class KitEar : Component
{
    public readonly List<string> Heard = [];

    /// <summary>
    /// The object itself serves as the condition, so a message without an object is noted as "note"
    /// instead of failing on Name.
    /// </summary>
    [Message] void Note(SceneObject? what) => Heard.Add(what ? what.Name : "note");
    [Message] void OnClickTab(SceneObject tab) => Heard.Add(tab.Name);
    [Message] void OnPrePressItem() => Heard.Add("PrePress");
    [Message] void OnPressItem() => Heard.Add("Press");
    [Message] void OnReleaseItem() => Heard.Add("Release");
    [Message] void OnLongPressItem() => Heard.Add("LongPress");
    [Message] void OnDragPressItem() => Heard.Add("DragPress");
    [Message] void OnLongReleaseItem() => Heard.Add("LongRelease");
    [Message] void SetBtnElem3dModelTouchEnabled(bool flg) => Heard.Add($"touch {flg}");
}
