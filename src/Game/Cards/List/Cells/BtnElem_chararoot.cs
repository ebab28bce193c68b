namespace GlassTide;

/// <summary>A cell of the party list. It knows itself whether it is locked: <see cref="BtnElem.isEnable"/> stays as it is.</summary>
public class BtnElem_chararoot : BtnElem
{
    public override void SetActive(bool fl)
    {
        if (Get<chararoot>() is not { } cell)
            return;
        cell.EventEnable = fl;
        if (MaySwitchScrolling(fl))
            cell.scrollViewEnableSwitch(fl);
    }
}
