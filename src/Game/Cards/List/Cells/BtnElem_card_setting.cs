namespace GlassTide;

/// <summary>A cell of the card list.</summary>
public class BtnElem_card_setting : BtnElem
{
    protected override void Switch(bool fl)
    {
        if (MaySwitchScrolling(fl))
            Get<card_setting>()?.scrollViewEnableSwitch(fl);
    }
}
