namespace GlassTide;

/// <summary>A tab of the gacha screen.</summary>
public class Gacha_TopTab : Component
{
    public SceneObject? m_target;

    [Message] public void OnPressTab() => m_target?.Send(nameof(GachaTopGUI.OnClickTab2), Owner);
}

/// <summary>The slot of a drawn card: tells the screen for how long the card is held.</summary>
public class GachaResultSlot : Component
{
    /// <summary>The index of its card among the drawn ones.</summary>
    public int Card;

    protected override void OnStarted() => Get<TouchArea>()!.Pressed += OnPressed;

    void OnPressed(bool isDown)
    {
        var screen = Owner.GetAbove<GachaTopGUI>()!;
        if (isDown)
            screen.OnLongPressItemMst(Card);
        else
            screen.EndHold();
    }
}
