/*
 * Edits the stored levels of event battles, the stored tip index and a loading switch. Open fills
 * the counters from storage and shows the panel; Save writes the counters back, while
 * LoadingSwitch stores its change at once. Init and Save both walk through Events, which pairs
 * entries of chapter_select.json with a counter by their type, so they agree on which counter
 * belongs to which stage. Init has to run before Save, which writes whatever the counters hold.
 */
namespace GlassTide;

/// <summary>Lets the player set the level of the event battles that rise with each win, and two stored values about loading tips.</summary>
public class window_battle_debug_menu : Component
{
    const string SwitchKey = "LOADING_SWITCH", TipIndexKey = "LOADING_SWITCH_INDEX";

    /// <summary>
    /// The first three serve the event types "battle", "event_timeout" and "captain";
    /// m_battle_loading holds the tip index and is no part of Events.
    /// </summary>
    [Required] public level_counter m_battle_levelup = null!, m_battle_timeup = null!, m_battle_captain = null!, m_battle_loading = null!;
    [Required] public Label m_loading_text = null!;
    [Required] public Sprite m_loading_sprite = null!;

    /// <summary>Tells that the shown levels are the stored ones.</summary>
    [Required] public TweenCtrl SavedNotice = null!;

    public void Open()
    {
        Init();
        Owner.Active = true;
        // Puts the notice back to rest, as an earlier Save may have played it in.
        SavedNotice.Play(TweenGroup.Rest);
    }

    public void Init()
    {
        foreach (var (entry, counter) in Events())
        {
            // The bounds come before the level, whose setter clamps at once: with both bounds
            // still 0, a stored level of 30 would become 0.
            counter.min = JsonUtil.GetInt(entry, "event_lv_min");
            counter.max = JsonUtil.GetInt(entry, "level_limit");
            counter.level = EndPoints.LoadEventBattleLevel(entry.GetText("mst_stage_id"), JsonUtil.GetInt(entry, "event_level"));
        }
        m_battle_loading.min = 0;
        // Counts the parts between commas: "a,b,c" gives 3. Split returns at least one part, so
        // the bound is never below 1.
        m_battle_loading.max = EndPoints.s_inst!.loadingTips().Split(',').Length;
        m_battle_loading.level = Settings.GetInt(TipIndexKey);
        ShowSwitch();
    }

    [Message]
    public void Save()
    {
        bool isSaved = true;
        // &= does not short-circuit, so the remaining events are still saved after one has failed,
        // and a single failure is enough for the error message.
        foreach (var (entry, counter) in Events())
            isSaved &= EndPoints.SaveEventBattleLevel(entry.GetText("mst_stage_id"), counter.level);
        Settings.SetInt(TipIndexKey, m_battle_loading.level);
        if (isSaved)
            SavedNotice.Play(TweenGroup.In);
        else
            MsgDlg.Open("data_save_failure", null, bgOpen: true);
    }

    /// <summary>
    /// Drops steps that were not saved, since the next Open reads the stored values again.
    /// </summary>
    [Message] public void Close() => Owner.Active = false;

    [Message]
    public void LoadingSwitch()
    {
        // 0 becomes 1 and any other value becomes 0. ShowSwitch then reads the setting back, so
        // the label and picture follow what is stored.
        Settings.SetInt(SwitchKey, Settings.GetInt(SwitchKey) == 0 ? 1 : 0);
        ShowSwitch();
    }

    void ShowSwitch()
    {
        bool isOn = Settings.GetInt(SwitchKey) != 0;
        m_loading_text.Text = isOn ? "ON" : "OFF";
        m_loading_sprite.Picture = isOn ? "switch_on" : "switch_off";
    }

    /// <summary>The events that have a level, each with the counter of its type.</summary>
    IEnumerable<(Json Entry, level_counter Counter)> Events() =>
        from entry in EndPoints.LoadLocalJson("api/chapter_select.json").GetArray("events")?.Items ?? []
        let counter = entry.GetText("type") switch
        {
            "battle" => m_battle_levelup,
            "event_timeout" => m_battle_timeup,
            "captain" => m_battle_captain,
            _ => null,
        }
        where counter
        select (entry, counter);
}

/// <summary>A number between two bounds, with buttons that step it.</summary>
public class level_counter : Component
{
    [Required] public Label m_levelLabel = null!;

    /// <summary>Changing a bound leaves the level as it is.</summary>
    [NotAuthored] public int min, max;

    [NotAuthored]
    public int level
    {
        get;
        set
        {
            // The upper bound is applied last and wins if the two conflict. With bounds 1 and 99,
            // a step of 10 from 95 gives 105 and ends at 99.
            field = Math.Min(Math.Max(value, min), max);
            m_levelLabel.Text = $"{field}";
        }
    }

    /// <summary>
    /// The steps need no checks of their own, because the setter clamps the result and updates the
    /// label.
    /// </summary>
    [Message] public void OnClick1up() => level += 1;
    [Message] public void OnClick10up() => level += 10;
    [Message] public void OnClick100up() => level += 100;
    [Message] public void OnClick1000up() => level += 1000;
    [Message] public void OnClick10000up() => level += 10000;
    [Message] public void OnClick1down() => level -= 1;
    [Message] public void OnClick10down() => level -= 10;
    [Message] public void OnClick100down() => level -= 100;
    [Message] public void OnClick1000down() => level -= 1000;
    [Message] public void OnClick10000down() => level -= 10000;
}
