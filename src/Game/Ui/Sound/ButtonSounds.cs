namespace GlassTide;

/// <summary>Gives the button on its object a sound. One that is locked or switched off is silent; the back key sounds like a tap.</summary>
public abstract class ButtonSound : Component
{
    public Trigger trigger;

    /// <summary><see cref="Custom"/> never sounds by itself.</summary>
    public enum Trigger { OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, Custom }

    protected virtual bool HasSound => true;

    /// <summary>Plays its sound, whatever the state of the button.</summary>
    public abstract void otherCall();

    protected override void OnCreated()
    {
        if (!HasSound || Get<TouchArea>() is not { } area)
            return;
        if (Owner.Components.OfType<ButtonSound>().Count(hook => hook.HasSound && hook.trigger == trigger) > 1)
            Log.WarnOnce($"{Owner.Path} would sound twice {trigger}: beside a hook of its own, give its template sound=\"\"");
        // Before the handlers, which may lock the button or take it away. Only one that is switched on is ever clicked.
        area.Clicking += () => Hear(Trigger.OnClick, true);
        area.Hovered += isOver => Hear(isOver ? Trigger.OnMouseOver : Trigger.OnMouseOut, area.IsRunning);
        area.Pressed += isPressed => Hear(isPressed ? Trigger.OnPress : Trigger.OnRelease, area.IsRunning);
    }

    void Hear(Trigger what, bool isOn)
    {
        if (what == trigger && isOn && Enabled && Get<BtnElem>() is not { isEnable: false } && Get<BtnOpe>()?.IsActive_d() != false)
            otherCall();
    }
}

/// <summary>A button's sound by its logical id. Every button template has one and fills it from its parameter "sound".</summary>
public class UIButtonZMBIDs : ButtonSound
{
    /// <summary>Empty for a button whose screen plays its sounds.</summary>
    [Names(SoundListData.Kind)] public string id_str = "";

    protected override bool HasSound => id_str.Length > 0;

    public override void otherCall() => VOXEMan.PlayID(id_str);
}

/// <summary>A button's sound by its bank.</summary>
public class UIButtonZMB : ButtonSound
{
    public ZMB_System_Names m_ZMB_Name;
    public float volume = 1;

    public enum ZMB_System_Names { sys_cancel, sys_choice, sys_levelup_chara, sys_levelup_player, sys_meter_up, sys_ok, sys_window_close, sys_window_open }

    public override void otherCall() => VOXEMan.SetVolume(VOXEMan.Play(m_ZMB_Name.ToString()), volume);
}
