/*
 * Gives widget tests their common scene and short ways to fill it. The constructor sets up the
 * camera and then the root, which Add uses as the parent when none is named, so a test can add
 * widgets at once.
 */
using System.Numerics;

namespace GlassTide.Tests;

/// <summary>A world with a HUD camera and a root for widgets.</summary>
public abstract class WidgetTest : EngineTest
{
    protected WidgetTest()
    {
        Camera = AddCamera("camera", 60);
        Root = new SceneObject("root");
        Root.Add<UiRoot>();
    }

    protected Camera Camera { get; }
    protected SceneObject Root { get; }

    protected static Camera AddCamera(string name, float depth, int mask = -1)
    {
        // Stands back along z so that widgets at z 0 lie before the camera. The default mask of -1
        // has every bit set.
        var place = new SceneObject(name) { LocalPosition = new Vector3(0, 0, -10) };
        return place.Add<Camera>(camera => (camera.Orthographic, camera.Size, camera.Depth, camera.Mask) = (true, 1, depth, mask));
    }

    /// <summary>
    /// The texture has no pixels, as only names and measures are needed. Adding the picture to
    /// Sprites makes it known beyond the caller.
    /// </summary>
    protected static SpritePicture AddPicture(string name, float width = 40, float height = 20, Vector4 border = default, float margin = 0)
    {
        var picture = new SpritePicture(name, new Texture(name, 64, 64, []), new Vector4(0, 0, 1, 1), width, height, border, margin);
        Sprites.Add(picture);
        return picture;
    }

    protected SceneObject Add(string name, float x = 0, float y = 0, SceneObject? parent = null) =>
        new(name, parent ? parent : Root) { LocalPosition = new Vector3(x, y, 0) };

    protected T AddArea<T>(string name, float x = 0, float y = 0, float size = 100, SceneObject? parent = null) where T : TouchArea, new() =>
        Add(name, x, y, parent).Add<T>(area => area.Size = new Vector2(size));
}
