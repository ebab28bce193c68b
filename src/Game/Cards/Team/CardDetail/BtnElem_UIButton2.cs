namespace GlassTide;

/// <summary>A button of the card detail: no lock reaches it if that was opened without its tutorial.</summary>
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
