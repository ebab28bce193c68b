namespace GlassTide;

/// <summary>A button that no lock reaches if the card detail was opened without its tutorial. Free for new scenes.</summary>
public class BtnElem_UIButton2 : BtnElem_UIButton
{
    bool othertuto;

    protected override void OnCreated() => othertuto = Character_CardDetail.s_DisableTutorial;

    protected override void Switch(bool fl)
    {
        if (!othertuto)
            base.Switch(fl);
    }
}
