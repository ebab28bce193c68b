/*
 * Keeps a list of pages on screen while the pages themselves come and go. Open finds the surviving
 * GalleryIndex object or has Build make it, then folds the list or shows it and marks the current
 * page. The list lives on a layer of its own with its own camera, and OnUpdate takes that layer
 * away from the other cameras.
 */
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>The list of pages at the left. Exhibits fill the screen: there it waits behind a stone.</summary>
public sealed class PageList : Component
{
    /// <summary>No page uses it; cameras that see everything are made blind for it.</summary>
    const int Layer = 31;

    public static void Open(string page, bool folded)
    {
        // The page reaches Build only the first time, where it sets the scroll position; later
        // calls leave the scrolling as it is.
        var index = SceneObject.Find("GalleryIndex")?.Get<PageList>() ?? Build(page);
        index.Owner.Child("Root/List")!.Active = !folded;
        index.Owner.Child("Root/Unfold")!.Active = folded;
        foreach (var cell in index.Owner.Child("Root/List/View")!.Children)
            cell.Get<Sprite>()!.Picture = cell.Name == page ? "strip_gold" : "strip_night";
    }

    /// <summary>For pages that need the whole screen for a while.</summary>
    public static void Hide(bool hidden) => SceneObject.Find("GalleryIndex")?.Child("Root")!.Active = !hidden;

    static PageList Build(string first)
    {
        var top = new SceneObject("GalleryIndex");
        top.Survive();
        // Draws after cameras of lower depth and clears only the depth, so the page's picture
        // stays beneath the list.
        new SceneObject("Camera", top) { LocalPosition = new Vector3(0, 0, -10) }.Add<Camera>(camera =>
            (camera.Orthographic, camera.Size, camera.Depth, camera.Mask, camera.Clear) = (true, 1, 1000, 1 << Layer, ClearMode.Depth));
        var root = new SceneObject("Root", top) { Layer = Layer };
        root.Add<UiRoot>();
        var unfold = SceneFiles.Template("icon_button")!.Copy(root);
        (unfold.Name, unfold.LocalPosition, unfold.LocalScale) = ("Unfold", new Vector3(-540, -292, 0), new Vector3(0.7f));
        unfold.Get<Button>()!.Clicked = () => (unfold.Active, root.Child("List")!.Active) = (false, true);

        var list = new SceneObject("List", root) { LocalPosition = new Vector3(-468, 0, 0) };
        list.Add<Sprite>(sprite => (sprite.Picture, sprite.Width, sprite.Height) = ("strip_night", 184, 624));
        list.Add<TouchArea>();
        var view = new SceneObject("View", list);
        view.Add<Panel>(panel => (panel.Clips, panel.ClipSize) = (true, new Vector2(180, 596)));
        var scroll = view.Add<ScrollView>();
        string[] pages = [.. Rooms.Pages];
        float y = 0;
        foreach (string page in pages)
        {
            // y is lowered before use: the cells lie at -38, -76 and so on, and their height of 36
            // leaves a gap of 2.
            var cell = new SceneObject(page, view) { LocalPosition = new Vector3(0, y -= 38, 0) };
            cell.Add<Sprite>(sprite => (sprite.Width, sprite.Height) = (164, 36));
            cell.Add<Button>().Clicked = () => Rooms.Open("gallery/" + page);
            new SceneObject("Label", cell).Add<Label>(label =>
                (label.Text, label.Size, label.Outline, label.OutlineColour) = (page, 15, 3, Styles.Colour("night")));
        }
        // A share of the way from 0 for the first page to 1 for the last: index 5 of 11 pages
        // gives 0.5. It takes at least two pages.
        scroll.MoveTo(new Vector2(0, Array.IndexOf(pages, first) / (pages.Length - 1f)));
        return top.Add<PageList>();
    }

    protected override void OnUpdate()
    {
        // Repeated each frame because a newly opened page brings new cameras. The depth of 1000
        // spares the list's own.
        foreach (var camera in Renderer.Cameras)
            if (camera.Depth < 1000)
                camera.Mask &= ~(1 << Layer);
    }
}
