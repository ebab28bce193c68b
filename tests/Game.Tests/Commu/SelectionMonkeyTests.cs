namespace GlassTide.Tests;

/// <summary>The monkey plays the talk selection and its talks; afterwards a player must be able to get home.</summary>
public sealed class SelectionMonkeyTests : SelectionTest
{
    const double TimeForATalk = 120;

    [Theory]
    [InlineData(CommuSelKicker.Scene)]
    [InlineData(TrainingSelCtrl.Scene)]
    [InlineData(CommentSelCtrl.Scene)]
    [InlineData(CommuEventSelCtrl.Scene)]
    public void Nothing_breaks_and_the_way_out_stays_open(string start)
    {
        for (int round = 0; round < 5; round++)
        {
            ShortCutCtrl.SetActive(false);
            CommuSelCtrl3.eventInfo = new Json { ["mst_event_id"] = "c1", ["point_mst_item_id"] = "ev_starglass" };
            Open(start);
            var monkey = new Monkey(round, seconds => Step(1, seconds)) { Spares = static item => item.Name is "button_back", HasLeft = HasLeft };
            monkey.Rage(20);
            monkey.LeadOut(static () => IsHome, TimeForATalk, "Button1", "button_send", "fullscreenBtn", "answer");
            Assert.True(!Complaints.Any(), $"{string.Join('\n', Complaints)}\n{monkey.Diary}");
            // Its last press of the back key may have reached home, which then asks whether to quit.
            if (MsgDlg.IsOpening())
                Player.TapWhenReady("Button1");
            Player.Wait(1);
        }
    }

    static bool HasLeft() => IsOpen(Mission_Top2.Scene) || IsOpen(Mission_SupportSelect2.Scene) || IsOpen(nameof(MyPageV2));
}
