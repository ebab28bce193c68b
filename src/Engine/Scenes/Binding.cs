using System.Globalization;

namespace GlassTide.Engine;

/// <summary>
/// A message that a button, the end of a tween or the like sends: written <c>#MenuTop.OnTapCard</c> or
/// <c>#MenuTop.OnTapTab(2)</c>, or just <c>OnTap</c> for a message to the own object.
/// </summary>
[SceneRecord]
public sealed class Binding
{
    public SceneObject? Target;
    public string Method = "";

    /// <summary>An int, a float or a text; null for none.</summary>
    [Authored] public object? Argument;

    public void Send() => Send((object?)null);

    /// <summary>Sends it; <paramref name="argument"/> goes along where the scene file names none.</summary>
    public void Send(object? argument)
    {
        if (Target)
            Target.Send(Method, Argument ?? argument);
    }

    /// <summary>Sends all of them; one may change the list.</summary>
    public static void Send(List<Binding> all, object? argument = null)
    {
        for (int i = 0; i < all.Count; i++)
            all[i].Send(argument);
    }

    public override string ToString() => $"{Target}.{Method}";

    /// <summary>Takes "#target.Method(argument)" apart; the target's name stays a text until the whole scene is there.</summary>
    internal static (string Target, string Method, object? Argument) Split(string text)
    {
        object? argument = null;
        int open = text.IndexOf('(');
        if (open >= 0 && text.EndsWith(')'))
        {
            argument = ReadArgument(text[(open + 1)..^1]);
            text = text[..open];
        }
        int dot = text.LastIndexOf('.');
        return dot < 0 ? ("#.", text, argument) : (text[..dot], text[(dot + 1)..], argument);
    }

    static object ReadArgument(string text)
    {
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int whole))
            return whole;
        if (float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number))
            return number;
        return text;
    }
}
