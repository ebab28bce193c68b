namespace GlassTide;

/// <summary>The base of an option's row: ON and OFF, of which the chosen one is disabled. A choice is stored and applied at once.</summary>
public abstract class OptionRow : Component
{
    static readonly Colour Grey = new(.5f, .5f, .5f, 1);

    [Required] public Button bON = null!, bOFF = null!;
    [Required] public Label lON = null!, lOFF = null!;

    protected abstract bool IsStoredOn { get; }

    [Message] public void OnClickON() => Choose(isOn: true);

    [Message] public void OnClickOFF() => Choose(isOn: false);

    protected abstract void Apply(bool isOn);

    protected override void OnStarted() => Choose(IsStoredOn);

    void Choose(bool isOn)
    {
        bON.Enabled = !isOn;
        bOFF.Enabled = isOn;
        lON.Colour = isOn ? Grey : Colour.White;
        lOFF.Colour = isOn ? Colour.White : Grey;
        Apply(isOn);
    }
}

/// <summary>Switches the music, the effects or the voices.</summary>
public class option_switch : OptionRow
{
    const int On = 100, Off = 0;

    /// <summary>Its name is the setting's key.</summary>
    public VOXEMan.soundTypePrefsName svaePrefsName;

    protected override bool IsStoredOn => Settings.GetInt($"{svaePrefsName}", On) != Off;

    protected override void Apply(bool isOn)
    {
        int value = isOn ? On : Off;
        Settings.SetInt($"{svaePrefsName}", value);
        switch (svaePrefsName)
        {
            case VOXEMan.soundTypePrefsName.SOUNDVOICE:
                VOXEMan.voiceSwitch = value;
                break;
            case VOXEMan.soundTypePrefsName.SOUNDSE:
                VOXEMan.seSwitch = value;
                break;
            case VOXEMan.soundTypePrefsName.SOUNDBGM when isOn:
                VOXEMan.bgmSwitch = value;
                VOXEMan.PlayBGMDirect("sounds/bgm/mypage");
                break;
            case VOXEMan.soundTypePrefsName.SOUNDBGM:
                VOXEMan.StopBGM(0);
                VOXEMan.bgmSwitch = value;
                break;
        }
    }
}

/// <summary>Switches any other setting. These settings say what is skipped, so ON is stored as 0.</summary>
public class option_switch2 : OptionRow
{
    const int On = 0, Off = 1;
    const string TipsSwitchKey = "LoadingTips", TipsKey = "nktipsstrings";

    /// <summary>The setting's key.</summary>
    public string svaePrefsName = "";

    /// <summary>Is told of every choice, with the row's object.</summary>
    public SceneObject? callgo;

    [MessageTo(nameof(callgo))] public string callfuncOn = "", callfuncOff = "";

    protected override bool IsStoredOn => Settings.GetInt(svaePrefsName, On) != Off;

    public static void SetSpecialTips()
    {
        if (EndPoints.s_inst!.loadingTips() is not "" and var tips)
            Settings.SetString(TipsKey, tips);
    }

    public static void RemoveSpecialTips() => Settings.Remove(TipsKey);

    protected override void Apply(bool isOn)
    {
        Settings.SetInt(svaePrefsName, isOn ? On : Off);
        if (callgo)
            callgo.Send(isOn ? callfuncOn : callfuncOff, Owner);
        if (svaePrefsName != TipsSwitchKey)
            return;
        if (isOn)
            RemoveSpecialTips();
        else
            SetSpecialTips();
    }
}
