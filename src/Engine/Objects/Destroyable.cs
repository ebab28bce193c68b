namespace GlassTide.Engine;

/// <summary>
/// What can be destroyed: scene objects and components. <b>A destroyed one equals null</b>, so a reference kept in a field,
/// list or map can be asked at any time, and every call on it is harmless. Write <c>x == null</c>, never <c>x is null</c> or
/// <c>x?.Y</c>: those see only the reference.
/// </summary>
public abstract class Destroyable
{
    static long lastSerial;

    /// <summary>Order of making, over all kinds.</summary>
    internal readonly long Serial = ++lastSerial;

    /// <summary>How many objects and components have been made since the process began.</summary>
    public static long MadeCount => lastSerial;

    public bool IsDestroyed { get; private protected set; }

    public static bool operator ==(Destroyable? a, Destroyable? b)
    {
        if (ReferenceEquals(a, b))
            return true;
        bool noA = a is null || a.IsDestroyed, noB = b is null || b.IsDestroyed;
        return noA && noB;
    }

    public static bool operator !=(Destroyable? a, Destroyable? b) => !(a == b);

    public static implicit operator bool([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Destroyable? thing) => thing is { IsDestroyed: false };

    // Maps keep working with references: a destroyed key still finds its entry.
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);
    public sealed override int GetHashCode() => Serial.GetHashCode();

    /// <summary>Destroys it at the end of this frame; an object takes everything below it along.</summary>
    public void Destroy() => DestroyQueue.Add(this, 0);

    /// <summary>Destroys it after that many scaled seconds.</summary>
    public void Destroy(float seconds) => DestroyQueue.Add(this, seconds);

    /// <summary>Destroys it inside this very call.</summary>
    public abstract void DestroyNow();
}
