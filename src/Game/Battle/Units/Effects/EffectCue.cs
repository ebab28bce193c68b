namespace GlassTide;

/// <summary>Switches its object's children on after a delay, and may play a sound with them.</summary>
public sealed class EffectCue : Component
{
    static (string Sound, int Frame) lastPlayed;

    float age;

    static EffectCue() => World.ResetsStaticsOf(typeof(EffectCue));

    /// <summary>Thirtieths of a second, as the hits of a magic are counted.</summary>
    public float Frame;

    /// <summary>One of those that <see cref="EffectSounds"/> has registered.</summary>
    [Names("sound")] public string Sound = "";

    protected override void OnUpdate()
    {
        age += Clock.Delta;
        if (age < Frame / CASequence.Rate)
            return;
        Enabled = false;
        foreach (var child in Owner.Children)
            child.Active = true;
        // A magic that hits five fighters sounds once.
        if (Sound == "" || lastPlayed == (Sound, Clock.Frame))
            return;
        lastPlayed = (Sound, Clock.Frame);
        VOXEMan.Play(Sound);
    }
}

/// <summary>Keeps the sounds of effects registered for as long as it lives.</summary>
public sealed class EffectSounds : Component
{
    [Names("sound")] public string[] Names = [];

    protected override void OnCreated()
    {
        foreach (string name in Names)
            VOXEMan.RegisterBank(Sounds.Bank(name), VOXEMan.soundType.SE);
    }

    protected override void OnDestroyed() => Array.ForEach(Names, VOXEMan.UnregisterBank);
}
