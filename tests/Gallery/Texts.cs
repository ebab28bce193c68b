/*
 * Writes a scene as XML text and loads it. Each call of Add appends one object to the shared
 * builder; Build sets out the styles on the left, sizes and fields in the middle and long
 * paragraphs on the right, then wraps everything in a scene with a camera. The scene has to be
 * offered before Scenes.Load asks for it by name. Texts go into attributes unescaped, so a quote,
 * an ampersand or a "<" in one would break the XML.
 */
using System.Text;

namespace GlassTide.Gallery;

/// <summary>Every text style, letters from 11 to 46 high, outlines, runs of colour, line breaks, and fields to write in.</summary>
sealed class Texts : IExhibit
{
    /// <summary>Style, picture behind it and what it says.</summary>
    static readonly (string Style, string Back, string Text)[] Styles =
    [
        ("title", "", "任務"), ("pane", "button_azure", "ガチャ"), ("pane_small", "button_azure", "フレンド"), ("button_azure", "button_azure", "出撃"),
        ("button_gold", "button_gold", "決定"), ("button_milk", "button_milk", "もどる"), ("cell", "field", "時計塔は二度鳴る"),
        ("dialog_title", "field", "編成をえらぶ"), ("talk", "field", "……ふふ。"), ("body", "field", "記録しました。"),
        ("note", "field", "推奨 戦力 4,650"), ("note_night", "", "物語を進め、記憶を取り戻す"),
        ("damage_light", "", "912"), ("heal", "", "+340"), ("damage", "", "2,846"), ("damage_critical", "", "12,846"),
    ];

    /// <summary>
    /// The marks [ffc95c] and [-] enclose a run in another colour, so wrapping is tried across a
    /// change of colour too.
    /// </summary>
    const string Story = "おかえりなさい。今夜の硝子の潮は、二十二時に満ちます。「任務」のまえに、工房のアカリさん（Akari）を訪ねてみませんか？ "
        + "戦力は18,420、[ffc95c]報酬は共鳴石1,350個[-]です……。";

    readonly StringBuilder scene = new();

    public void Build()
    {
        float y = 296;
        foreach (var (style, back, text) in Styles)
        {
            // The last one has no room below: the gallery's own button lies there.
            bool isLast = style == "damage_critical";
            Add(isLast ? 95 : -548, isLast ? -222 : y, $"<Label style=\"{style}\" text=\"{text}\" pivot=\"Left\"/>", back);
            Add(isLast ? 112 : -318, isLast ? -268 : y, $"<Label style=\"note_night\" text=\"{style}\" pivot=\"Left\"/>");
            // The two taller styles need more room below them: the title at 296 is followed by
            // "pane" at 250, and that by "pane_small" at 214.
            y -= style is "title" or "damage" ? 46 : 36;
        }
        y = 304;
        foreach (int size in new[] { 11, 12, 13, 14, 15, 18, 20, 23, 24, 28, 34, 42, 46 })
        {
            Add(-180, y, $"<Label size=\"{size}\" pivot=\"TopLeft\" text=\"{size} 硝子の潮 Lv.1,280\"/>");
            // The labels hang from their top edge, so each step is the letter height plus 8: size
            // 11 lies at 304, 12 at 285 and 13 at 265.
            y -= size + 8;
        }
        // Turning and scaling belong to the object and not to its label, so they are passed
        // separately.
        Add(-180, -150, "<Label size=\"34\" text=\"傾く潮\" pivot=\"Left\" outline=\"6\" outlineColour=\"$magic_deep\"/>", more: "angles=\"12\"");
        Add(-20, -130, "<Label size=\"24\" text=\"伸びる潮\" pivot=\"Left\" outline=\"5\" outlineColour=\"$spirit_deep\"/>", more: "scale=\"1.7\"");
        // "#frame" refers to the child that Add makes for a back picture, so a field has to be
        // given one.
        Add(-50, -220, "<TextInput text=\"瀬名\" width=\"220\" colour=\"$ink\" limit=\"8\" frame=\"#frame\" focusPicture=\"field_focus\"/>", "field");
        Add(-50, -270, "<TextInput hint=\"合言葉を入力\" width=\"220\" colour=\"$ink\" frame=\"#frame\" focusPicture=\"field_focus\"/>", "field");
        // The same story is shown three times to compare the layouts: with a fixed height, with a
        // width only, and with its own spacing and a shadow.
        Add(285, 300, $"<Label style=\"body\" colour=\"$mist\" text=\"{Story}\" width=\"265\" height=\"110\" pivot=\"TopLeft\"/>");
        Add(285, 150, $"<Label style=\"body\" colour=\"$mist\" text=\"{Story}\" width=\"265\" pivot=\"TopLeft\"/>");
        Add(285, -150, $"<Label size=\"15\" spacing=\"1,7\" text=\"{Story}\" width=\"265\" pivot=\"TopLeft\" shadowColour=\"$abyss\"/>");
        SceneFiles.Offer("scenes/Texts.xml", $"""
            <scene>
              <object name="eye" at="0,0,-10"><Camera orthographic="true" background="#24408f"/></object>
              <object name="root"><UiRoot/>{scene}</object>
            </scene>
            """);
        Scenes.Load("Texts");
    }

    void Add(float x, float y, string component, string back = "", string more = "")
    {
        // Fields are told from labels by the start of their markup, which decides the name, the
        // pivot and the size of the frame.
        bool isField = component.StartsWith("<TextInput", StringComparison.Ordinal);
        // A label's frame starts 12 to the left of its text as a margin. A field's is centred, and
        // at 250 wide stands out 15 on either side of the 220 of the input.
        string shift = isField ? "" : "at=\"-12,0\"", pivot = isField ? "Centre" : "Left";
        string sprite = back.Length == 0 ? "" : $"<object name=\"frame\" {shift}><Sprite picture=\"{back}\" "
            + $"width=\"{(isField ? 250 : 220)}\" height=\"{(isField ? 40 : 34)}\" pivot=\"{pivot}\" depth=\"-1\"/></object>";
        // Only fields get a name, made from their height, such as "field-220", so two fields at
        // the same height would share one.
        scene.AppendLine($"<object {(isField ? $"name=\"field{y}\"" : "")} at=\"{x},{y}\" {more}>{component}{sprite}</object>");
    }
}
