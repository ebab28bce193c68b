namespace GlassTide;

/// <summary>What the device knows of an event's chance time, in which talks bring more points. The server only tells the instant of its end.</summary>
/// <param name="save">The event's entry in <see cref="PointCommu"/>; whoever changes it saves it.</param>
public sealed class ChanceTime(Json save)
{
    /// <summary>Unix milliseconds: the server's instant that was taken over last, and the end of the countdown.</summary>
    const string TakenKey = "chancetime", EndKey = "chancetime_l";

    /// <summary>Instants this close are the same one.</summary>
    static readonly TimeSpan Tolerance = TimeSpan.FromSeconds(1);

    /// <summary>An end further away than the first means that the clocks disagree; the countdown then takes the second.</summary>
    static readonly TimeSpan LongestCredible = TimeSpan.FromHours(1), UsualLength = TimeSpan.FromMinutes(30);

    public DateTime End => Read(EndKey);

    /// <summary>The server has begun one that the player has not been told of.</summary>
    public bool IsNew(DateTime server) => server - Read(TakenKey) >= Tolerance;

    /// <summary>The countdown has time left, and the server has not withdrawn it.</summary>
    public bool IsRunning(DateTime server, DateTime now) => Read(TakenKey) - server < Tolerance && End > now;

    /// <summary>
    /// The server has withdrawn one that is still to end: the clock was ahead when it began. Nothing newer would count as new.
    /// </summary>
    public bool IsLeftOver(DateTime server, DateTime now) => Read(TakenKey) - server >= Tolerance && Read(TakenKey) > now;

    /// <summary>For a new entry: whatever ended before now is not announced.</summary>
    public void Reset(DateTime now) => Begin(now, now);

    public void Begin(DateTime server, DateTime now)
    {
        Write(TakenKey, server);
        Write(EndKey, server - now <= LongestCredible ? server : now + UsualLength);
    }

    DateTime Read(string key) => ParamWatcher.CnvUnixTimeMillis(JsonUtil.GetDouble(save, key));

    void Write(string key, DateTime instant) => save[key] = (long)(instant - DateTime.UnixEpoch).TotalMilliseconds;
}
