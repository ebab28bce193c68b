namespace GlassTide;

/// <summary>The scene of the booster editing: it only holds the character detail, and leads back to the list of characters.</summary>
public class Character_CADEdit : Component
{
    /// <summary>The name of its scene and of its object.</summary>
    public const string Scene = "Character_CADEdit";

    /// <summary>The list of characters saves the team when it is left.</summary>
    [Message]
    public void OnCloseCardDetail(SceneObject? go)
    {
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_CADEDIT;
        SceneLoader.s_inst!.FadeOut(CardWindows.FadeTime);
        SceneLoader.s_inst.SetFadeCallBack(static () => Scenes.Load(CardFilter.Scene));
    }

    [Message]
    public void OnCloseCardDetailSC(SceneObject? go)
    {
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_CADEDIT;
        StartTask(CharacterPicker.LeaveByShortcut());
    }

    protected override void OnStarted()
    {
        var team = TeamInfo.s_inst!;
        team.SaveEdits = () => team._TeamInfoUpload(null);
        Scenes.LoadAdditive(Character_CharaDetail2.Scene);
    }
}
