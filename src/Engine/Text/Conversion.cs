namespace GlassTide.Engine;

/// <summary>
/// Indicates when keys belong to an input method and not to the field. While the player turns sounds into Japanese, the keys
/// arrive all the same, only no characters come with them. Without this, Enter would submit a half-written name.
/// </summary>
sealed class Conversion
{
    /// <summary>Frames in which the answer to Enter may come; after them there was nothing to convert.</summary>
    const int Patience = 10;

    int letters, waiting, enterWaits;
    bool isOn;

    public void End()
    {
        isOn = false;
        letters = 0;
        waiting = 0;
        enterWaits = 0;
    }

    /// <summary>Whether the keys typed in this frame are to be left alone. Ask once in each frame.</summary>
    public bool Takes(IReadOnlyList<Keystroke> typed, bool isShortcut)
    {
        bool wasOn = isOn, hasText = false;
        int fresh = 0;
        for (int i = 0; i < typed.Count; i++)
        {
            var (key, text) = typed[i];
            if (text.Length > 0)
                hasText = true;
            else if (key is >= Key.A and <= Key.Z && !isShortcut)
                fresh++;
            else if (key == Key.Enter && isOn)
            {
                fresh = 0;
                enterWaits = Patience;
            }
            else if (key == Key.Escape || key == Key.Backspace && isOn && --letters <= 0)
                End();
        }
        if (hasText)
        {
            // The words are done. A letter that was typed with them has already begun the next ones.
            End();
            letters = wasOn ? fresh : 0;
            isOn = letters > 0;
            return wasOn;
        }
        // A letter's own character comes in the same frame or in the next.
        isOn |= waiting > 0;
        letters += fresh;
        waiting = fresh;
        if (enterWaits > 0 && --enterWaits == 0)
            End();
        return wasOn || isOn;
    }
}
