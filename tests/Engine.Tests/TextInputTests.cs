/*
 * Feeds a focused TextInput with keys and characters and compares its text and the messages it
 * sends. The helper Type turns a short script into frames of input, keeping keys and written
 * characters apart as a system delivers them. That difference matters to the field: letter keys
 * without characters mean that an input method is at work, whose keys must not edit or submit.
 * Messages reach the list heard through bindings to the Ear component, in the order they were
 * sent.
 */
using System.Numerics;

namespace GlassTide.Tests;

public class TextInputTests : EngineTest
{
    readonly List<string> heard = [];
    readonly TextInput field;

    public TextInputTests()
    {
        var ear = new SceneObject("ear");
        ear.Add<Ear>().Heard = heard;
        field = new SceneObject("field").Add<TextInput>(input =>
        {
            input.Change.Add(new Binding { Target = ear, Method = "OnChanged" });
            input.Submit.Add(new Binding { Target = ear, Method = "OnSubmitted" });
        });
        field.Focus();
    }

    /// <summary>Words are typed; names of keys are pressed, "Shift+" and "Control+" hold those; "|" ends a frame.</summary>
    void Type(string script)
    {
        foreach (string frame in script.Split('|'))
        {
            foreach (string word in frame.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] held = word.Split('+');
                // Names of keys are matched with their case: "A" presses a key while "a" is
                // written. Numbers parse as enum values too, so a script cannot write a word made
                // of digits alone.
                if (!Enum.TryParse(held[^1], out Key key))
                {
                    Input.PushText(word);
                    continue;
                }
                foreach (string with in held[..^1])
                    Input.PushKey(Enum.Parse<Key>(with), true);
                Input.PushKey(key, true);
                // A single key goes down and up within the frame. A combination stays down until
                // after the Step, so that the field finds Shift or Control held.
                if (held.Length == 1)
                    Input.PushKey(key, false);
            }
            Step();
            // Released after the Step, so these releases belong to the next frame.
            foreach (var key in Enum.GetValues<Key>())
                Input.PushKey(key, false);
        }
    }

    [Fact]
    public void A_clipboard_without_text_changes_nothing()
    {
        var paste = TextInput.Paste;
        TextInput.Paste = static () => "";
        // Everything is marked when the empty paste comes, and the marked text must not be
        // replaced by nothing.
        Type("硝子の潮|Control+A|Control+V");
        // Put back before the assertion, because the delegate is static and a failed assertion
        // would skip this line.
        TextInput.Paste = paste;
        Assert.Equal("硝子の潮", field.Text);
    }

    /// <summary>
    /// Events within one frame keep their order, as in "硝子 Left 潮". Backspace takes 𠮷 away whole
    /// although it is two chars. The limit of 8 cuts ten letters down to eight, while cutting four
    /// and pasting them twice just fits.
    /// </summary>
    [Theory]
    [InlineData("硝子 潮", "硝子潮")]
    [InlineData("硝子 Left 潮", "硝潮子")]
    [InlineData("硝子の潮 Backspace|Home Delete", "子の")]
    [InlineData("硝子の潮|Shift+Left|Shift+Left|夜", "硝子夜")]
    [InlineData("硝子の潮|Control+A|Control+X|Control+V|Control+V", "硝子の潮硝子の潮")]
    [InlineData("硝𠮷 Backspace", "硝")]
    [InlineData("あいうえおかきくけこ", "あいうえおかきく")]
    public void Keys_and_characters_edit_the_text(string script, string text)
    {
        field.Limit = 8;
        Type(script);
        Assert.Equal(text, field.Text);
        Assert.Equal("changed " + text, heard[^1]);
    }

    [Theory]
    // Romaji, Space to convert, Enter to accept, and the words arrive a little later.
    [InlineData("N|A|G|I|Space|Enter||凪", "凪")]
    // A correction of what is not yet written leaves the text alone.
    [InlineData("硝|K|A|Backspace|I|Enter 海", "硝海")]
    // The next word begins while the last one arrives.
    [InlineData("N|A|G|I|K 凪|A|Enter 香", "凪香")]
    public void An_input_method_keeps_its_keys_until_its_words_arrive(string script, string text)
    {
        Type(script);
        Assert.Equal(text, field.Text);
        // The Enter in the script accepted the conversion and must not submit the field.
        Assert.DoesNotContain("submitted", string.Join(' ', heard));
        // Two empty frames let the input method come to rest; the Enter after them belongs to the
        // field again.
        Type("||Enter");
        Assert.Equal("submitted " + text, heard[^1]);
        Assert.False(field.HasFocus);
    }

    /// <summary>
    /// Control and V go down and up before a single frame passes. With no character this still
    /// pastes. If a "v" arrives, the keys were plain writing and nothing is pasted.
    /// </summary>
    [Theory]
    [InlineData("", "硝子の潮")]
    [InlineData("v", "硝子v")]
    public void A_shortcut_may_come_and_go_within_a_frame_but_a_character_is_none(string written, string text)
    {
        TextInput.Copy("の潮");
        Type("硝子");
        Array.ForEach([Key.Control, Key.V], static key => Input.PushKey(key, true));
        Array.ForEach([Key.Control, Key.V], static key => Input.PushKey(key, false));
        Type($"{written}|Control+A|Control+X");
        // The script's last frames mark and cut the whole text, so the clipboard now holds what
        // the field contained.
        Assert.Equal(text, TextInput.Paste());
    }

    [Fact]
    public void Typing_latin_letters_is_no_conversion()
    {
        // The character may come with its key, as "a" does, or one frame later, as "b" does.
        // Either way Enter submits at once.
        Type("A a|B|b|Enter");
        Assert.Equal("submitted ab", heard[^1]);
    }

    [Fact]
    public void Escape_leaves_the_field_and_not_the_screen()
    {
        Input.PushKey(Key.Escape, true);
        Step();
        Assert.False(field.HasFocus);
        Input.PushKey(Key.Escape, false);
        Step();
        // The field used the press to leave, so the release is kept from the screen as well.
        Assert.False(Input.WasReleased(Key.Escape));
        Type("硝");
        Assert.Equal("", field.Text);
    }

    [Fact]
    public void A_long_text_is_cut_at_the_edges()
    {
        (field.Width, field.Size) = (50, 10);
        var quads = new QuadList();
        field.Draw(quads);
        // The empty field already draws something, such as its caret; this is counted first and
        // taken into account below.
        int caret = quads.Count;
        Type("みつのあいことば");
        quads.Clear();
        field.Draw(quads);
        // Five letters of 10 fill the width of 50. When the text is shifted, two of them may be
        // cut at the edges, which makes six.
        Assert.InRange(quads.Count, 5 + caret, 6 + caret);
        foreach (var vertex in quads.Vertices)
            Assert.InRange(vertex.Position.X, -25.01f, 25.01f);
    }

    [Fact]
    public void A_tap_places_the_caret_a_drag_marks_and_a_tap_elsewhere_leaves()
    {
        // The constructor gave it the focus, but here the tap has to bring it.
        field.Leave();
        new SceneObject("camera").Add<Camera>(camera => (camera.Orthographic, camera.Size, camera.Near) = (true, 320, -1));
        (field.Width, field.Size, field.Text) = (100, 10, "硝子の潮騒");
        var player = new Player();
        // The field begins at 568 - 50. The place 21 is nearest to the gap after two letters of
        // 10.
        player.TapAt(new Vector2(568 - 50 + 21, 320));
        Assert.True(field.HasFocus);
        Type("夜");
        Assert.Equal("硝子夜の潮騒", field.Text);
        player.Drag(new Vector2(568 - 50 + 11, 320), new Vector2(30, 0));
        // The drag runs from 11 to 41, from the gap after the first letter to the one after the
        // fourth, which marks the three between.
        Assert.Equal("子夜の", field.Selection);
        player.TapAt(new Vector2(568, 500));
        Assert.False(field.HasFocus);
    }

    class Ear : Component
    {
        public List<string> Heard = [];

        [Message] public void OnChanged(string text) => Heard.Add("changed " + text);
        [Message] public void OnSubmitted(string text) => Heard.Add("submitted " + text);
    }
}
