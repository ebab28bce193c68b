namespace GlassTide;

/// <summary>The stone below a speaker's name: it is there only while a name is, and in the speaker's colour.</summary>
public class NamePlate : Component
{
    [Required] public Label Name = null!;

    /// <summary>All that lies below the name, and the part of it that takes the colour.</summary>
    [Required] public SceneObject Body = null!;
    [Required] public Sprite Stone = null!;

    public List<Speaker> Speakers = [];

    /// <summary>For everybody who has no colour of their own.</summary>
    public Speaker Others = new();

    string? shown;

    [SceneRecord]
    public sealed class Speaker
    {
        public string Name = "";
        public Colour Colour = Colour.White;

        /// <summary>The line behind the letters.</summary>
        public Colour Deep = Colour.Black;
    }

    protected override void OnLateUpdate()
    {
        if (Name.Text == shown)
            return;
        shown = Name.Text;
        var speaker = Speakers.FirstOrDefault(one => one.Name == Name.Text) ?? Others;
        Body.Active = shown.Length > 0;
        Stone.Colour = speaker.Colour;
        Name.OutlineColour = speaker.Deep;
    }
}
