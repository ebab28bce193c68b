/*
 * Turns each music file and each sound element of the effects files into a job that writes one
 * bank. Enumerating the jobs reads the XML and names the results; synthesis waits until a job
 * writes. The jobs of one enumeration share an orchestra, created by the first recording that asks
 * for it.
 */
namespace GlassTide.Builder;

/// <summary>Synthesises all sounds from content/sounds: music/*.xml is a piece each, effects/*.xml holds many sounds.</summary>
sealed class SoundMaker : IMaker
{
    const string Code = "tools/Builder/Sounds", Instruments = "content/sounds/instruments.xml";

    public IEnumerable<Job> Jobs(string top)
    {
        var orchestra = new Lazy<Orchestra>(() => new Orchestra(Path.Combine(top, Instruments)));
        string folder = Path.Combine(top, "content", "sounds");
        foreach (string file in Files(folder, "music"))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            // The text is read now because it is the recipe, but the piece is parsed only when the
            // job records, so faults in its XML surface there.
            yield return Bank($"sounds/bgm/{name}", File.ReadAllText(file),
                () => [Music.Record(Words.Load(file), orchestra.Value).Store(name, isMusic: true)]);
        }
        foreach (string file in Files(folder, "effects"))
        {
            var sounds = Words.Load(file);
            Words.Only(sounds, "folder", "level");
            Words.OnlyRows(sounds, "sound");
            foreach (var sound in sounds.Elements("sound"))
            {
                string name = sound.Attribute("name")?.Value ?? throw Words.Fault(sound, "a sound needs a name");
                // The element's own text lacks the attributes of its root. With the level in
                // front, a change of level alone still changes the recipe.
                yield return Bank($"sounds/{sounds.Attribute("folder")?.Value}/{name}", $"{sounds.Attribute("level")} {sound}",
                    () => [Effect.Record(sound, orchestra.Value).Store(name)]);
            }
        }
    }

    /// <summary>The job that records a bank. <paramref name="recipe"/> is the text that decides how it sounds.</summary>
    public static Job Bank(string name, string recipe, Func<(string, byte[], int, int)[]> record)
    {
        string result = name + SoundBank.Ending;
        void Write(string folder) => File.WriteAllBytes(Path.Combine(folder, result), SoundBank.Write(record()));
        return new Job(name, [result], [Code, Instruments], Write) { Data = recipe };
    }

    /// <summary>
    /// The file system promises no order; ordinal sorting gives the same one whatever the machine's
    /// culture.
    /// </summary>
    static IEnumerable<string> Files(string folder, string kind) =>
        Directory.EnumerateFiles(Path.Combine(folder, kind), "*.xml").Order(StringComparer.Ordinal);
}
