namespace GlassTide;

/// <summary>One fighter on the field.</summary>
public partial class CharCtrl2 : Component
{
    /// <summary>A child by name or path, or else the first that the same search finds below the children, in their order.</summary>
    public static SceneObject? FindModelNode(SceneObject trans, string name) =>
        trans.Child(name) ?? trans.Children.Select(child => FindModelNode(child, name)).FirstOrDefault(found => found is not null);
}
