namespace GlassTide;

/// <summary>A button: locked it looks disabled.</summary>
public class BtnElem_UIButton : BtnElem
{
    protected override void Switch(bool fl) => Enable<Button>(fl);
}

/// <summary>Something to touch in a list: locked it does not move the list either.</summary>
public class BtnElem_UIButton3 : BtnElem_UIButton
{
    protected override void Switch(bool fl)
    {
        base.Switch(fl);
        if (MaySwitchScrolling(fl) && Get<TouchArea>() is { } area)
            area.Scrolls = fl;
    }
}

/// <summary>A button in a list that stays still once it was locked, until its screen lets it scroll again.</summary>
public class BtnElem_ButtonMember : BtnElem_UIButton
{
    protected override void Switch(bool fl)
    {
        base.Switch(fl);
        if (!fl && Get<TouchArea>() is { } area)
            area.Scrolls = false;
    }
}

/// <summary>The same for an entry of a menu that scrolls. Free for new scenes.</summary>
public class BtnElem_MyPageMenu2 : BtnElem_ButtonMember;

/// <summary>An entry of a menu.</summary>
public class BtnElem_MyPageMenu : BtnElem_UIButton
{
    /// <summary>Set after locking an entry that is to stay so, whoever unlocks all buttons later.</summary>
    public bool bLock;

    protected override void Switch(bool fl)
    {
        if (!bLock)
            base.Switch(fl);
    }
}

/// <summary>A button that looks as ever while it is locked. Free for new scenes.</summary>
public class BtnElem_Status : BtnElem
{
    protected override void Switch(bool fl)
    {
        if (Get<Button>() is { } button)
        {
            button.KeepsLooks = true;
            button.Enabled = fl;
        }
    }
}

/// <summary>Something to touch that is made of several pieces, which turn grey together. Free for new scenes.</summary>
public class BtnElem_MyPagePresent : BtnElem
{
    [Required] public TouchArea hit = null!;
    public Sprite[] spr = [];
    public Label? lab;

    protected override void Switch(bool fl)
    {
        hit.Untouchable = !fl;
        foreach (var widget in (Widget?[])[.. spr, lab])
            if (widget)
                widget.Colour = fl ? Colour.White : Grey;
    }
}

/// <summary>Locked, touches and rays pass through it.</summary>
public class BtnElem_BoxCollider : BtnElem
{
    protected override void Switch(bool fl)
    {
        if (Get<TouchArea>() is { } area)
            area.Untouchable = !fl;
        Enable<Collider>(fl);
    }
}

/// <summary>A picture that is shaded with the buttons.</summary>
public class BtnElem_UISprite : BtnElem
{
    public Colour disabledColor = Grey;

    /// <summary>The picture's colour before the first lock.</summary>
    Colour? ownColour;

    protected override void Switch(bool fl)
    {
        if (Get<Sprite>() is not { } sprite)
            return;
        ownColour ??= sprite.Colour;
        sprite.Colour = fl ? ownColour.Value : disabledColor;
    }
}

/// <summary>A widget that is not seen while it is locked.</summary>
public class BtnElem_UIWidget : BtnElem
{
    protected override void Switch(bool fl) => Enable<Widget>(fl);
}

/// <summary>An item of a list that tells of presses and can be carried.</summary>
public class BtnElem_UIDragScrollViewEx : BtnElem
{
    protected override void Switch(bool fl)
    {
        if (Get<UIDragScrollViewEx>() is not { } item)
            return;
        item.EventEnable = fl;
        if (!MaySwitchScrolling(fl))
            return;
        item.m_scrollViewEnable = fl;
        Enable<Button>(fl);
    }
}

/// <summary>The figure of the character detail, which answers touches.</summary>
public class BtnElem_CharaDetail : BtnElem
{
    protected override void Switch(bool fl) => Owner.Send("SetBtnElem3dModelTouchEnabled", fl);
}
