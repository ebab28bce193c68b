/*
 * Sets up the party list among empty neighbouring scenes, so that a test can open and leave it
 * without the real ones. OpenParty runs the opening task to its end and AwaitList then lets the
 * list settle. List and Cells query the scene afresh on each use, so they follow a list that is
 * opened again.
 */
using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>A player before the party list. The screens around it are empty scenes here.</summary>
public abstract class PartyTest : MissionTest
{
    /// <summary>
    /// Return scene that OpenParty passes on; a test sees by it that the list was left.
    /// </summary>
    protected const string Outside = "Outside";

    protected PartyTest()
    {
        SceneFiles.Withdraw($"scenes/{Mission_SupportSelect2.Scene}.xml");
        Empty(Outside, "FriendTop", "FriendData", "MenuTop2", Character_TopDumy.Scene);
    }

    protected static Mission_SupportSelect2 List => SceneObject.All<Mission_SupportSelect2>().Single();

    protected static List<chararoot> Cells => List.m_ListGrid.Owner.GetAllBelow<chararoot>();

    /// <summary>
    /// Names only the faces active in the scene, so no visible helper gives an empty string.
    /// </summary>
    protected static string ShownIn(HelperFaces helpers) =>
        string.Join(' ', helpers.Faces.Where(face => face.Owner.ActiveInScene).Select(face => face.Texture!.Name));

    protected Mission_SupportSelect2 OpenParty(Mission_SupportSelect2.ListMode mode)
    {
        var opening = TeamInfo.s_inst!.StartTask(PartyRooms.Open(mode, Outside));
        Player.StepUntil(() => opening.IsDone);
        return AwaitList();
    }

    protected Mission_SupportSelect2 AwaitList()
    {
        Await<Mission_SupportSelect2>();
        Player.Wait(.7);
        return List;
    }

    protected void TapFace(chararoot cell) => Player.Tap(cell.icon.Owner);
}
