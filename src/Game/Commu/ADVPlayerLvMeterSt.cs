using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>A small window with the player's name, level and experience; a touch or the back key closes it.</summary>
public class ADVPlayerLvMeterSt : Component
{
    const int Show = 1, Hide = 3, HintOn = 2, HintOff = 0;

    [Required] public Gauge sprBar = null!;
    [Required] public Label labTotalExp = null!, labLevel = null!, labPayerName = null!;

    /// <summary>Hidden at the highest level.</summary>
    [Required] public Label labNextExp = null!, labNextExpTitle = null!;

    [Required] public TweenCtrl twCtrl = null!;

    /// <summary>Asks for a touch.</summary>
    [Required] public TweenCtrl twcTouch = null!;

    /// <summary>Covers the screen.</summary>
    [Required] public TouchArea? Anywhere { get; set; }

    /// <summary>Takes the values of the live player object.</summary>
    public void SetValue()
    {
        var player = ParamWatcher.player ?? new Json();
        double exp = JsonUtil.GetDouble(player["exp"]);
        int level = 0;
        sprBar.Jump(ParamWatcher.CulcFillAmountPlayer(ref level, exp, out double rest));
        labTotalExp.Text = Whole(exp);
        labLevel.Text = Whole(level);
        labNextExp.Text = Whole(rest);
        labNextExp.Enabled = labNextExpTitle.Enabled = level < JsonUtil.GetInt(ParamWatcher.settings, "max_player_lv", 60);
        labPayerName.Text = JsonUtil.GetString(player, "nickname", "");
    }

    /// <summary>Shows it until it is closed; <paramref name="act"/> hears of that once, and the window is gone.</summary>
    public void DispOn(Action? act) => StartTask(ShowUntilTouched(act));

    IEnumerator ShowUntilTouched(Action? act)
    {
        twCtrl.Play(Show);
        while (twCtrl.IsExec())
            yield return null;
        twcTouch.Play(HintOn);
        bool touched = false;
        Anywhere!.Clicked = () => touched = true;
        while (!touched && !Input.WasReleased(Key.Escape))
            yield return null;
        twcTouch.Play(HintOff);
        twCtrl.Play(Hide);
        while (twCtrl.IsExec())
            yield return null;
        act?.Invoke();
        Owner.Destroy();
    }

    static string Whole(double number) => Math.Floor(number).ToString("#,0", CultureInfo.InvariantCulture);
}
