/*
 * Fills one row of the deep dungeon's level list and reports taps on it. Init reads the level's
 * entry, adds its state to the caller's dictionary, and then picks the look: greyed out for a
 * level not reached, highlighted for the current one if uncleared. The first reward's icon loads
 * last, in a coroutine, and m_isIconLoadDone tells when there is nothing left to wait for. Taps go
 * through Tell to EventTerget, which has to be set from outside.
 */
using System.Collections;

namespace GlassTide;

/// <summary>A level in the deep dungeon's list: its number, its cost, its medals and its first reward.</summary>
public class stage_root : Component
{
    /// <summary>
    /// Any other status, such as the -1 that Init puts for a missing one, counts as reached but not
    /// cleared.
    /// </summary>
    const int NotReached = 0, Cleared = 2;
    /// <summary>
    /// GreyOut finds the button by this object name; a renamed object would be disabled with the
    /// rest.
    /// </summary>
    const string LevelButton = "item_button";

    [Required] public Label m_Lv = null!, m_EP = null!, m_MedalNum = null!;
    [Required] public Sprite m_Cleared = null!, m_MedalComplete = null!, m_RewardGeted = null!;
    [Required] public SceneObject m_Medal_root = null!;
    [Required] public TextureWidget m_RewardTex = null!;

    /// <summary>The pieces that show whether the level lies behind, ahead or right before the player.</summary>
    [Required] public Sprite Plate = null!, Stone = null!, Start = null!;
    public Colour NextStone, DistantStone;

    /// <summary>How many medals there are to earn.</summary>
    [Required] public Label MedalTotal = null!;

    [NotAuthored] public int m_Level, m_Satus, m_Unlock, m_NeedEP;
    [NotAuthored] public string m_StageID = "";
    [NotAuthored] public Json m_StageJSONObj = new();

    /// <summary>The reward's icon has come, cannot come, or is not needed.</summary>
    [NotAuthored] public bool m_isIconLoadDone;

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    public bool IsCleared => m_Satus == Cleared;

    /// <summary>The name of the bundle with a reward's icon.</summary>
    public static string GetRewardIconName(string? type, string? name)
    {
        var kind = RewardInfo.GetType(type);
        var item = kind == RewardInfo.Type.Item ? ItemInfo.Find(name) : null;
        string? key = kind switch
        {
            RewardInfo.Type.CP => "icon_cp",
            RewardInfo.Type.Card => RewardIcons.OfCard(PersonalityInfo.Find(name)?.m_rarity),
            _ => RewardIcons.OfItem(item?.m_type),
        };
        // An item's own asset name serves only if its type gave no key; without either, the
        // default icon's key is looked up.
        return key == null && item is { m_assetName.Length: > 0 } ? item.m_assetName : LocalizationText.GetString(key ?? RewardIcons.Default)!;
    }

    public void Init(Json stage, int _NowLevel, int index, Dictionary<int, DeepDungeon_Top.StagesInfo> _dicStageStatus)
    {
        m_StageJSONObj = stage.Copy();
        m_Level = JsonUtil.GetInt(stage, "level");
        m_StageID = JsonUtil.GetString(stage, "mst_stage_id", "");
        m_NeedEP = JsonUtil.GetInt(stage, "ep");
        m_Satus = JsonUtil.GetInt(stage, "status", -1);
        m_Unlock = JsonUtil.GetInt(stage, "unlock", -1);
        // The first entry for a level number stays; a duplicate neither throws nor replaces it.
        _dicStageStatus.TryAdd(m_Level, new() { status = m_Satus, unlock = m_Unlock });

        m_Lv.Text = $"{m_Level}";
        m_EP.Text = $"{m_NeedEP}";
        m_Cleared.Owner.Active = IsCleared;
        m_RewardGeted.Owner.Active = IsCleared;
        ShowMedals(JsonUtil.GetInt(stage, "medal_num", -1));
        // Levels ahead in the current layer can be skipped to: from level 13, LayerOf gives 2 and
        // LastOf 20, so 20 keeps its button and 21 loses it.
        if (m_Satus == NotReached)
            GreyOut(canSkipTo: m_Level <= DungeonLevels.LastOf(DungeonLevels.LayerOf(_NowLevel)));
        else if (!IsCleared && m_Level == _NowLevel)
            Highlight();

        // Only the first entry counts; a cleared level, or a missing or empty list, needs no icon
        // and is done at once.
        if (!IsCleared && stage.GetArray("first_reward")?.Items is [var reward, ..])
            StartTask(LoadIcon(GetRewardIconName(reward.GetText("reward_type"), reward.GetText("name"))));
        else
            m_isIconLoadDone = true;
    }

    [Message] public void OnClickItem() => Tell(nameof(DeepDungeon_Top.OnClickItemLv));

    [Message] public void OnClickItemMedal() => Tell(nameof(DeepDungeon_Top.OnClickItemMedal));

    [Message] public void OnClickItemReward() => Tell(nameof(DeepDungeon_Top.OnClickItemReward));

    void Tell(string message)
    {
        if (EventTerget)
            EventTerget.Send(message, Owner);
    }

    void ShowMedals(int count)
    {
        int total = MedalScreen.MedalHolders().Count;
        // Init passes -1 when the entry has no medal count, which hides the group; 0 shows it.
        m_Medal_root.Active = count >= 0;
        m_MedalNum.Text = $"{count}";
        MedalTotal.Text = $"/ {total}";
        m_MedalComplete.Owner.Active = count == total;
    }

    void Highlight()
    {
        Plate.Picture = "strip_gold";
        Stone.Colour = NextStone;
        Start.Picture = "button_coral";
    }

    void GreyOut(bool canSkipTo)
    {
        Stone.Colour = DistantStone;
        var buttons = Owner.GetAllBelow<Button>();
        foreach (var button in buttons)
            button.Enabled = canSkipTo && button.Owner.Name == LevelButton;
        // The captions change even where the level button stays usable, so the row still reads as
        // not reached.
        foreach (var label in Owner.GetAllBelow<Label>())
            label.Colour = buttons[0].DisabledCaption;
    }

    IEnumerator LoadIcon(string name)
    {
        yield return ItemIcon.Load(m_RewardTex, name);
        m_isIconLoadDone = true;
    }
}
