namespace GlassTide;

/// <summary>Sampling hooks around the stages of loading a battle. They record nothing: a profiler can be attached here.</summary>
public static class TimeKeeper2
{
    public static void BeginSample(string key) { }

    public static void EndSample(string key) { }

    public static void DumpSamples() { }

    public static void ResetSamples() { }
}
