namespace GlassTide.Tests;

/// <summary>The monkey plays the talk selection and its talks; afterwards a player must be able to get home.</summary>
public sealed class SelectionMonkeyTests : SelectionTest
{
    [Theory]
    [InlineData(CommuSelKicker.Scene)]
    [InlineData(TrainingSelCtrl.Scene)]
    [InlineData(CommentSelCtrl.Scene)]
    [InlineData(CommuEventSelCtrl.Scene)]
    public void NothingBreaksAndTheWayOutStaysOpen(string start)
    {
        for (int round = 0; round < 5; round++)
        {
            ShortCutCtrl.SetActive(false);
            CommuSelCtrl3.eventInfo = new Json { ["mst_event_id"] = "c1", ["point_mst_item_id"] = "ev_starglass" };
            Open(start);
            var monkey = new Monkey(round, Frame) { Spares = static item => item.Name is "button_back" };
            try
            {
                monkey.Rage(20);
            }
            catch (OperationCanceledException)
            {
                // It has left for a screen that has its own monkey.
                Input.PushUp(default);
                Input.PushKey(Key.Escape, false);
                Input.PushFocus(true);
            }
            for (int tries = 0; tries < 200 && !IsHome(); tries++)
                StepTowardsHome();
            Assert.True(!Complaints.Any(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
            Assert.True(IsHome(), $"To touch: {string.Join(", ", Player.Touchable().Select(item => item.Name))}\n{monkey.Diary}");
        }
    }

    static bool IsHome() => SceneObject.Find(nameof(MyPageV2)) && Screen.IsIdle;

    void Frame(double seconds)
    {
        Step(1, seconds);
        if (IsOpen(Mission_Top2.Scene) || IsOpen(Mission_SupportSelect2.Scene) || IsOpen(nameof(MyPageV2)))
            throw new OperationCanceledException();
    }

    void StepTowardsHome()
    {
        Player.Wait(.6);
        if (IsHome())
            return;
        if (Player.Touchable().Find(item => item.Name is "Button1" or "button_send" or "fullscreenBtn" or "answer") is { } onwards)
            Player.Tap(onwards);
        else
            Player.Press(Key.Escape);
    }
}
