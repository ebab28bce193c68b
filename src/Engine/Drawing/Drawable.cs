namespace GlassTide.Engine;

/// <summary>When a camera draws something: solid meshes first, then those that let light through, then all that is flat.</summary>
public enum DrawStage { Solid, Clear, Flat }

/// <summary>
/// Something that cameras draw: a panel of widgets, a mesh, a cloud of particles. Every running one is asked once by each
/// camera that sees its object's layer.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>Drawing order among the flat things of a camera; equal ones in order of making.</summary>
    public int Depth { get; set; }

    /// <summary>The depth that counts: what lies in a panel is never drawn below it.</summary>
    public virtual int Order => Depth;

    public virtual DrawStage Stage => DrawStage.Flat;

    /// <summary>Adds what is to be seen: quads to <see cref="DrawList.Quads"/>, meshes to the list itself.</summary>
    public abstract void Draw(DrawList list);

    internal override void RunningChanged()
    {
        if (IsRunning)
            Renderer.Add(this);
        else
            Renderer.Remove(this);
    }
}
