namespace GlassTide;

/// <summary>A button on a banner: sends a message to the <see cref="ListEntry"/> that it lies in, however deep.</summary>
public class EntryButton : Component
{
    public string Message = "";

    [Message] void Send() => Owner.GetAbove<ListEntry>()!.Owner.SendRequired(Message);
}
