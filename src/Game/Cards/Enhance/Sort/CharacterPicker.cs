using System.Collections;
using static GlassTide.Character_CharaDetail2;
using static GlassTide.PersonalityInfo;

namespace GlassTide;

/// <summary>What the sort screen and the filter share, since both also serve as pickers of a character.</summary>
public static class CharacterPicker
{
    /// <summary>The answer to the talk selection when the player has used the shortcut menu.</summary>
    public const string Shortcut = "shortcut";

    public static IEnumerable<CardSort.keyname> Elements =>
        from element in Enum.GetValues<Element>()
        where !string.IsNullOrEmpty(GetElementNameText(element))
        select new CardSort.keyname { key = $"{element}", name = GetElementNameText(element)! };

    public static IEnumerable<CardSort.keyname> Characters =>
        from row in ParamWatcher.mst_chara_array
        orderby (int)row.number
        select new CardSort.keyname { key = row.mst_chara_id, name = row.name };

    /// <summary>The open screen that lists items by character.</summary>
    public static SceneObject? ItemList => SceneObject.Find(nameof(Ranking)) ?? SceneObject.All<GiftList>().FirstOrDefault()?.Owner;

    public static void RefineItemList(string key, string text)
    {
        CardSort.SetRefinement(key, text);
        var list = ItemList;
        (list?.Get<Ranking>()?.m_SelectCaracter2 ?? list?.Get<GiftList>()?.m_SelectCaracter2)?.Text = text;
    }

    /// <summary>Tells of a character's id whether it cannot be picked: for a talk, or else for the CAD editor.</summary>
    public static Func<string, bool> Unavailable(bool forTalk)
    {
        if (forTalk)
            return CommuSelCtrl3.hsDisables.Contains;
        var owned = Json.Parse(TeamInfo.jsontext)?.GetArray("charas")?.Items.Select(chara => JsonUtil.GetString(chara, "mst_chara_id", "")).ToHashSet();
        return id => owned?.Contains(id) == false;
    }

    /// <summary>A coroutine that goes to the CAD editor of that character; for one who is not in the team, back to the team menu.</summary>
    public static IEnumerator EditCad(string characterId)
    {
        var team = TeamInfo.s_inst!;
        int index = team.m_TeamMembers.FindIndex(member => member.ID == characterId);
        if (index < 0 || team.GetCardItem(team.m_TeamMembers[index].CardOrDefault) is not { } card)
            return GotoSceneWhthFade(Character_Top.Scene);
        SelectIDInfo.pID = -1;
        SelectIDInfo.pname = characterId;
        SelectIDInfo.plv = team.m_TeamMembers[index].Level;
        SelectIDInfo.cname = card.name;
        SelectIDInfo.clv = card.Level;
        SelectIDInfo.speed = card.Speed;
        SelectIDInfo.teamMemberIndex = index;
        SelectIDInfo.mode = Mode.Direct;
        SelectIDInfo.tutoOther = 1;
        return GotoSceneWhthFade(Character_CADEdit.Scene);
    }

    public static IEnumerator LeaveByShortcut()
    {
        Character_TopDumy.s_characterTopDumyMode = Character_TopDumy.CharacterTopDumyMode.CTD_RETURN_SC;
        return GotoSceneWhthFade(Character_TopDumy.Scene);
    }

    /// <summary>Leaves the jump to the screen below, or makes it if that one does not hear of it.</summary>
    public static void PassShortcutOn(SceneObject? opener)
    {
        if (opener?.Components.Any(component => component.Receive("OnReturnCardSortSC")) == true)
            return;
        SceneLoader.s_inst!.SetFadeCallBack(ShortCutCtrl.Jump);
        SceneLoader.s_inst.FadeOut(CardWindows.FadeTime);
    }

    /// <summary>A coroutine that changes the scene; on the way back to the team menu it saves the team first.</summary>
    public static IEnumerator GotoSceneWhthFade(string name)
    {
        yield return CardWindows.CoverScreen();
        if (name != Character_CADEdit.Scene)
            yield return TeamInfo.s_inst!._TeamInfoUpload(null);
        Scenes.Load(name);
    }
}
