namespace GlassTide;

/// <summary>What stands beside the counters of a <see cref="StatusBar"/>, as far as it has room: name, experience, the purse, the wait for BP.</summary>
public class StatusDetails : Component
{
    /// <summary>Seconds between two looks at the state: counting the items is too dear for every frame.</summary>
    const double Pause = .25;

    public Label? Nickname, ToNextLevel, NextBp, Gold, Jewels;
    public Gauge? Experience;

    double nextLook;

    protected override void OnCreated() => Experience?.Jump(0);

    protected override void OnUpdate()
    {
        if (Clock.RealNow < nextLook || !ParamWatcher.IsOK() || ParamWatcher.player is not { } player)
            return;
        nextLook = Clock.RealNow + Pause;
        int level = 0;
        float part = ParamWatcher.CulcFillAmountPlayer(ref level, JsonUtil.GetDouble(player["exp"]), out double rest);
        if (Experience)
            Experience.Value = part;
        Write(Nickname, JsonUtil.GetString(player, "nickname", ""));
        Write(ToNextLevel, rest > 0 ? Texts.Fill("次まで {0:#,0}", rest) : "最高レベル");
        Write(NextBp, ParamWatcher.GetBPNextSeconds() is > 0 and int wait ? Texts.Fill("回復 {0:00}:{1:00}", wait / 60, wait % 60) : "");
        Write(Gold, Texts.Fill("{0:#,0}", ParamWatcher.GetItemCount("gold")));
        Write(Jewels, Texts.Fill("{0:#,0}", ParamWatcher.GetJewelCount()));
    }

    static void Write(Label? label, string text)
    {
        if (label)
            label.Text = text;
    }
}
