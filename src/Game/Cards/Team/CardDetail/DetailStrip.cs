namespace GlassTide;

/// <summary>One magic or the skill in the card detail. The template is team/strip.</summary>
public class DetailStrip : Component
{
    [Required] public Label Title = null!, Reading = null!;

    /// <summary>A description with line breaks goes into the smaller one.</summary>
    [Required] public Label OneLine = null!, ManyLines = null!;

    /// <summary>The attack of a magic, the level of a skill.</summary>
    [Required] public Label Value = null!;

    /// <summary>The value with its caption.</summary>
    [Required] public SceneObject Figure = null!;

    public SceneObject[] IconPlaces = [];

    /// <param name="value">Empty for what has none.</param>
    public void Show(string? name, string? reading, string description, string value)
    {
        bool hasBreaks = description.Contains(PersonalityInfo.s_replaceMetaString, StringComparison.Ordinal);
        Title.Text = CardFacts.Lines(name);
        Reading.Text = CardFacts.Lines(reading);
        OneLine.Text = hasBreaks ? "" : description;
        ManyLines.Text = hasBreaks ? CardFacts.Lines(description) : "";
        Value.Text = value;
        Figure.Active = value != "";
    }

    /// <summary>Copies an icon into the first free place; null when there is none.</summary>
    public SceneObject? Append(SceneObject template) => Array.Find(IconPlaces, place => place.Children.Count == 0) is { } free ? template.Copy(free) : null;

    public void Clear()
    {
        Show("", "", "", "");
        foreach (var icon in IconPlaces.SelectMany(place => place.Children).ToList())
            icon.DestroyNow();
    }
}
