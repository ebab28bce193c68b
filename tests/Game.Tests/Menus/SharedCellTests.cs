/*
 * Builds a gate cell from bare objects, gives it a level, a price and the state of the level
 * before, and checks what Init makes of them.
 */
namespace GlassTide.Tests;

/// <summary>The cells that the event screens place, on bare objects.</summary>
public class SharedCellTests : MenuTest
{
    /// <summary>
    /// Level 10 is still on floor 1 and level 11 begins floor 2. The two flags are independent: a
    /// price beyond the player's jewels clears m_isCanOpen but leaves the button working, while a
    /// state of 1 for the level before disables the button even if the price can be paid.
    /// </summary>
    [Theory]
    [InlineData(10, 1, 2, "1", true, true)]
    [InlineData(11, 9999999, 2, "2", false, true)]
    [InlineData(11, 1, 1, "2", true, false)]
    public void A_gate_knows_its_floor_and_keys_and_waits_for_the_level_before(int level, int price, int stateBefore, string floor, bool canOpen, bool works)
    {
        var root = new SceneObject("gate");
        var button = root.Add<Button>();
        var gate = root.Add<button_key>(cell =>
        {
            cell.m_Open_root = new SceneObject("open", root);
            cell.m_Close_rtoot = new SceneObject("closed", root);
            cell.m_FloorNum = new SceneObject("floor", root).Add<Label>();
            cell.ShutHint = new SceneObject("hint", root).Add<Label>();
        });
        var keys = Json.Array(new Json { ["mst_item_id"] = "jewel", ["count"] = price });
        gate.Init(new Json { ["level"] = level, ["lock_status"] = 1, ["lock_items"] = keys }, 0,
            new Dictionary<int, DeepDungeon_Top.StagesInfo> { [level - 1] = new() { status = stateBefore } });
        Assert.Equal((floor, canOpen, works, true), (gate.m_FloorNum.Text, gate.m_isCanOpen, button.Enabled, gate.m_Close_rtoot.Active));
    }
}
