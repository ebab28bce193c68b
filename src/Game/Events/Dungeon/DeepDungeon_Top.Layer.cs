/*
 * Loads one layer of the dungeon and builds its list. `LoadLayer` takes the reply text in
 * `Mission_FinalCheck_Add.s_eventjsontext` if it describes a layer, and otherwise has
 * `_init_EndPoints` request one. `initSub` turns the reply into level cells, gates and decoration,
 * and `OnReposition` scrolls to the right level once the grid is laid out. `MoveLayer` runs the
 * same path for another layer, after clearing the saved level and the old reply.
 */
using System.Collections;
using System.Numerics;
using static GlassTide.DungeonLevels;

namespace GlassTide;

// Asks for a layer and builds its levels, its gate and its decoration.
public partial class DeepDungeon_Top
{
    /// <summary>Sorts the gate of a reply without any after all levels.</summary>
    const int FinalGate = 999;

    [Required] public SceneObject LevelCell = null!, GateCell = null!;
    [Required] public ScrollView m_ListView = null!;
    [Required] public UIGridEx m_ListGrid = null!;

    /// <summary>A layer's decoration is an object or a picture.</summary>
    [Required] public SceneObject m_BG_dec_root = null!;
    [Required] public TextureWidget m_BG_dec_texture = null!;

    /// <summary>The decoration of the layer with the final gate: decorations come with the other gates.</summary>
    public string DeepestDecoration = "";

    /// <summary>How many of the three keys the player has, and their ids in the same order.</summary>
    [Required] public Label m_Key_n = null!, m_Key_r = null!, m_Key_sr = null!;
    public string[] m_unlock_items = [];

    string s_DispEventID = "";

    /// <summary>The deepest level reached, and the one that the player stands at.</summary>
    int s_ExplorationLevel, s_NowLevel;

    bool isExistLockKey;

    /// <summary>
    /// The level is padded to 8 places so that names sort like numbers: "9" after seven spaces
    /// comes before "10" after six. The last digit puts a gate behind a level of the same number.
    /// </summary>
    static string CellName(int level, bool isGate = false) => $"{level,8}_{(isGate ? 1 : 0)}";

    static bool StaysAtLastLevel => Settings.GetInt(StayKey) != (int)Stay.None;

    static void ForgetLastLevel()
    {
        Settings.Remove(LevelKey);
        Settings.Remove(StayKey);
    }

    /// <summary>A coroutine that covers the screen and shows the layer that begins at <paramref name="level"/>.</summary>
    IEnumerator MoveLayer(int level)
    {
        m_mask.Active = true;
        Loader.FadeOut(FadeTime);
        while (Loader.IsFadeExec())
            yield return null;
        // A saved level outranks `movedTo` in `_init_EndPoints`, and an old reply would spare the
        // request. Unless both are cleared, the chosen layer would not be asked for.
        ForgetLastLevel();
        Mission_FinalCheck_Add.s_eventjsontext = null;
        // The guide is there already.
        yield return Open(LoadLayer(level), Arrive(null));
    }

    /// <param name="movedTo">The first level of the layer that the player has chosen; null goes on where they were.</param>
    IEnumerator LoadLayer(int? movedTo)
    {
        if (Json.Parse(Mission_FinalCheck_Add.s_eventjsontext)?.Has("layer") != true)
            yield return _init_EndPoints(movedTo);
        // Still no reply means that the request has failed, since the text was set to null before
        // it. There is nothing to show, so the player goes back.
        if (Json.Parse(Mission_FinalCheck_Add.s_eventjsontext) is not { } reply)
        {
            yield return EndLoading();
            LeaveFor(Mission_Top2.Scene);
            yield break;
        }
        yield return initSub(reply);
        m_Status.Reset();
        // Must be set before `Reposition`, which leads to the call.
        m_ListGrid.onReposition = () => OnReposition(isMoveLevel: movedTo != null);
        m_ListGrid.Reposition();
    }

    IEnumerator _init_EndPoints(int? movedTo)
    {
        var condition = HandOff.GetEventCondition();
        s_DispEventID = Text(condition, "mst_event_id");
        // A saved level has meaning only within its own event.
        if (Settings.GetString(EventKey) != s_DispEventID)
        {
            ForgetLastLevel();
            Settings.SetString(EventKey, s_DispEventID);
        }
        // The saved level comes first, then the chosen one, then the event's own. After a press on
        // level 14 this gives 15, or 14 if there is a reason to stay.
        int level = Settings.Has(LevelKey)
            ? Settings.GetInt(LevelKey) + (StaysAtLastLevel ? 0 : 1)
            : movedTo ?? JsonUtil.GetInt(condition, "exploration_level");
        Mission_FinalCheck_Add.s_eventjsontext = null;
        // Entries of another layer would make `initSub` show gates that do not belong to this one.
        dicStageStatus = [];
        yield return Request(Service.exploration_select(s_DispEventID, BaseOf(level)), reply =>
        {
            ParamWatcher.SetData(reply);
            paidRewards = Entries(reply, "paid_rewards");
            Mission_FinalCheck_Add.s_eventjsontext = reply.ToText();
        });
    }

    IEnumerator initSub(Json reply)
    {
        // Labels and ids are paired by position; a label without an id keeps its text.
        foreach (var (label, item) in new[] { m_Key_n, m_Key_r, m_Key_sr }.Zip(m_unlock_items))
            label.Text = $"{ParamWatcher.GetItemCount(item)}";
        s_DispEventID = Text(reply, "mst_event_id");
        s_ExplorationLevel = JsonUtil.GetInt(reply, "exploration_level");
        s_NowLevel = JsonUtil.GetInt(reply, "event_level");
        listedLayer = JsonUtil.GetInt(reply, "layer");
        // Needs `listedLayer`, with which it compares, and `SwitchUpDown` needs
        // `s_ExplorationLevel` for the deepest layer, so both are read first.
        ChooseLayer(listedLayer);
        SwitchUpDown(s_DispLayer);

        ListTools.Clear(m_ListGrid.Owner);
        var cells = new List<stage_root>();
        foreach (var (index, stage) in Entries(reply, "stages").Index())
        {
            var cell = LevelCell.Copy(m_ListGrid.Owner).Get<stage_root>()!;
            cell.EventTerget = Owner;
            // Comes before the cell is named, which needs its level, and before the gates, which
            // are chosen by the levels in `dicStageStatus`.
            cell.Init(stage, s_NowLevel, index, dicStageStatus);
            cell.Owner.Name = CellName(cell.m_Level);
            cells.Add(cell);
        }

        var gates = Entries(reply, "lock_info");
        // A gate stands behind the level before it. With levels 11 to 20 listed, the gate of 21 is
        // shown and that of 11 is not.
        var shownGates = gates.Where(gate => dicStageStatus.ContainsKey(JsonUtil.GetInt(gate, "level") - 1)).ToList();
        isExistLockKey = shownGates.Count > 0;
        foreach (var gate in shownGates)
            AddGate(gate, JsonUtil.GetInt(gate, "level"));
        bool isDeepest = !reply.Has("lock_info");
        if (isDeepest)
            AddGate(null, FinalGate);

        // The gate whose own level is listed, 11 in that example, is the one that leads into this
        // layer, and it names the decoration.
        var ownGate = gates.LastOrDefault(gate => dicStageStatus.ContainsKey(JsonUtil.GetInt(gate, "level")));
        yield return ShowDecoration(isDeepest ? DeepestDecoration : Text(ownGate, "bgid"));
        // Holds the loading until all icons are there, so the list does not appear half filled.
        while (!cells.TrueForAll(cell => cell.m_isIconLoadDone))
            yield return null;
    }

    void AddGate(Json? entry, int level)
    {
        var gate = GateCell.Copy(m_ListGrid.Owner).Get<button_key>()!;
        gate.Owner.Name = CellName(level, isGate: true);
        gate.EventTerget = Owner;
        gate.Init(entry, level, dicStageStatus);
    }

    IEnumerator ShowDecoration(string name)
    {
        ListTools.Clear(m_BG_dec_root);
        m_BG_dec_texture.Texture = null;
        if (name == "")
            yield break;
        object? asset = null;
        yield return AssetBundleMan.Download<object>(name, loaded => asset = loaded);
        if (asset is SceneObject template)
            template.Copy(m_BG_dec_root);
        if (asset is not Texture picture)
            yield break;
        m_BG_dec_texture.Texture = picture;
        m_BG_dec_texture.Width = picture.Width;
        m_BG_dec_texture.Height = picture.Height;
    }

    void OnReposition(bool isMoveLevel)
    {
        // Removed at once, so that a later layout of the grid does not scroll the list again.
        m_ListGrid.onReposition = null;
        m_ListView.MoveTo(Vector2.Zero);
        if (isMoveLevel)
            return;
        int level = Settings.Has(LevelKey) && StaysAtLastLevel ? Settings.GetInt(LevelKey) : s_NowLevel;
        // Without a target, or without a cell of that name, the list stays at the top.
        if (CentreFor(level, FirstOf(s_DispLayer), isExistLockKey) is { } target && m_ListGrid.Owner.Child(CellName(target)) is { } cell)
            ListTools.CentreOn(m_ListView, cell);
    }
}
