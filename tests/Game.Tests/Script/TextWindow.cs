namespace GlassTide.Tests;

/// <summary>What the player reads in a text window.</summary>
static class TextWindow
{
    /// <summary>The speaker's name, and the text run by run.</summary>
    public static (string Name, string Text) Of(ADVCmds talk) => (talk.labelNameArea!.Text, TextBeside(talk.labelTextArea!));

    public static string TextBeside(Label area) =>
        string.Join('|', area.Owner.Parent!.GetAllBelow<Label>().Where(run => run != area && run.Owner.Name == area.Owner.Name).Select(run => run.Text));
}
