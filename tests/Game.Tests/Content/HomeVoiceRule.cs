namespace GlassTide.Tests;

/// <summary>
/// Who is touched at home answers with a voice, also in other clothes. The words stand in a script and the voices in voices.xml: a name
/// that only one of them has would be silent.
/// </summary>
public sealed class HomeVoiceRule : IContentRule
{
    const string Words = "scripts/modes/home_lines.js", Voices = "sounds/voices.xml";

    public IEnumerable<Finding> Check()
    {
        BuiltTables.Load();
        var script = new Jint.Engine().Execute(File.ReadAllText(PathOf(Words)));
        string[] NamesIn(string list) => script.Evaluate($"({list}).join(' ')").ToString().Split(' ');

        string[] said = NamesIn("""
            Object.entries({ ...residents, ...outfits }).flatMap(([who, answers]) =>
              ['head', 'body'].flatMap(part => answers[part].map((_, i) => `${who}_${part}${i + 1}`)))
            """);
        string[] spoken = [.. Directory.GetFiles(Path.Combine(Folders.Program, "sounds/home_voice")).Select(file => Path.GetFileName(file).Split('.')[0])];
        var costumes = ParamWatcher.mst_persona_array.Select(card => ParamWatcher.GetFurtherCostume(card.mst_persona_id)).OfType<MstCostume>();
        return
        [
            .. costumes.Select(costume => costume.mst_costume_id).Distinct().Except(NamesIn("Object.keys(outfits)"))
                .Select(costume => At(Words, "const outfits", $"{costume} has no words: add an entry")),
            .. said.Except(spoken).Select(name => At(Words, name[..name.LastIndexOf('_')] + ":", $"{name} has no voice: add a line to {Voices}")),
            .. spoken.Except(said).Select(name => At(Voices, $"\"{name}\"", $"{name} has no words in {Words}{Hint.Nearest(name, said.Except(spoken))}")),
        ];
    }

    static string PathOf(string file) => Path.Combine(BuiltTables.Top, "content", file);

    static Finding At(string file, string text, string what) =>
        new(file, File.ReadLines(PathOf(file)).TakeWhile(line => !line.Contains(text)).Count() + 1, what);
}
