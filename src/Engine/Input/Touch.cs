using System.Numerics;

namespace GlassTide.Engine;

/// <summary>A finger on the screen, or the mouse: that is touch 0 and there even while no button is held.</summary>
public sealed class Touch
{
    internal Touch(int number) => Number = number;

    public int Number { get; }

    /// <summary>On the logical screen: 1136 x 640, origin at the bottom left.</summary>
    public Vector2 Point { get; internal set; }

    /// <summary>Where it went down and was lifted last. It may have moved on within the same frame.</summary>
    public Vector2 PressedAt { get; internal set; }

    public Vector2 LiftedAt { get; internal set; }

    /// <summary>How far it moved in this frame.</summary>
    public Vector2 Delta { get; internal set; }

    public bool IsDown { get; internal set; }

    /// <summary>It went down in this frame; a short tap begins and ends in the same one.</summary>
    public bool Began { get; internal set; }

    /// <summary>It was lifted in this frame.</summary>
    public bool Ended { get; internal set; }
}
