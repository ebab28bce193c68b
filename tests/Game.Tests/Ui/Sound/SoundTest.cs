/*
 * Puts a recording device where sound tests would otherwise need a sound card. The constructor
 * sets the static Sounds.Output to the ear, Dispose clears it, and in between each Start adds a
 * Voice with its name, frame and volume. Tests wait with AwaitStart or AwaitEnd, then compare
 * Voices or Heard.
 */
namespace GlassTide.Tests;

/// <summary>The game's services with the real sounds, and an ear in the place of the sound card.</summary>
public abstract class SoundTest : ServicesTest
{
    readonly Ear ear = new();

    protected SoundTest() => Sounds.Output = ear;

    /// <summary>Every sound that has begun, in order.</summary>
    protected List<Ear.Voice> Voices => ear.Voices;

    protected string Heard => string.Join(' ', Voices.Select(voice => voice.Name));

    public override void Dispose()
    {
        // Sounds.Output is static, so the ear would outlive this test if it were left there.
        Sounds.Output = null;
        base.Dispose();
    }

    protected static string Register(string name, VOXEMan.soundType type = VOXEMan.soundType.SE) => VOXEMan.RegisterBank(Sounds.Bank(name), type)!;

    /// <summary>An object as a scene file would write it, started.</summary>
    protected static SceneObject Make(string components)
    {
        // Calls within one frame would share a name and a path; the Step below moves the clock on
        // before the next call.
        string name = $"made{Clock.Frame}";
        SceneFiles.Offer($"templates/{name}.xml", $"""<template name="{name}"><object name="{name}">{components}</object></template>""");
        var made = SceneFiles.Template(name)!.Copy();
        Step();
        return made;
    }

    protected void AwaitStart(string? id) => Player.StepUntil(() => VOXEMan.GetPlayInfo(id)?.sid != null, 2, "that the sound has begun");

    /// <summary>
    /// An id that does not exist ends the wait at once, so this alone does not show that the sound
    /// ever began.
    /// </summary>
    protected void AwaitEnd(string? id) => Player.StepUntil(() => !VOXEMan.IsExist(id), 10, "that the sound has ended");

    public sealed class Ear : IAudioDevice
    {
        public List<Voice> Voices { get; } = [];

        public ISoundVoice Start(Sound sound, float volume, float pan)
        {
            Voices.Add(new Voice(sound.Name, Clock.Frame) { Volume = volume });
            return Voices[^1];
        }

        public void Feed() { }
        public void Pause(bool paused) { }

        public sealed record Voice(string Name, int Frame) : ISoundVoice
        {
            public float Volume { get; set; }
            public bool IsStopped { get; private set; }

            public void Set(float volume, float pan) => Volume = volume;
            public void Stop() => IsStopped = true;
        }
    }
}
