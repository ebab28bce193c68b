namespace GlassTide.Tests;

// How the monkey follows an errand. It may fail to: only the scenes that were never reached count.
public sealed partial class EveningTests
{
    const double LongestErrand = 400;

    /// <summary>After so many looks in a row that show nothing of the way, the errand is given up.</summary>
    const int MostLostLooks = 12;

    const int MostTapsOfAStep = 4;

    /// <summary>What leads on through talks, results and notices.</summary>
    static readonly string[] Onward = ["skip", "fullscreenBtn", "next", "ok", "Button2", "Button1"];

    readonly Dictionary<Errand, int> attempts = [];

    /// <summary>An errand to a scene not yet reached; once there is none, now and then any.</summary>
    Errand? NextErrand()
    {
        var open = Errand.All.Where(errand => !Reached.Contains(errand.Goal)).MinBy(attempts.GetValueOrDefault);
        if (open != null && (Minutes == null || attempts.GetValueOrDefault(open) == 0))
        {
            attempts[open] = attempts.GetValueOrDefault(open) + 1;
            return open;
        }
        var events = Ask(Service.chapters())["events"]!.Items;
        return Dice.Next(3) switch
        {
            0 => Errand.All[Dice.Next(Errand.All.Length)],
            1 => Errand.Battle(events[Dice.Next(events.Count)].GetText("mst_event_id")),
            _ => null,
        };
    }

    void Run(Errand errand)
    {
        string[] way = errand.Way.Split(' ');
        Lately.Clear();
        int lostLooks = 0;
        Dictionary<string, int> taps = [];
        for (double end = Played + LongestErrand; Played < end && lostLooks < MostLostLooks && !Lately.Contains(errand.Goal) && !World.HasQuit;)
        {
            if (Fight())
                continue;
            Monkey.LookAround();
            if (Lately.Contains(errand.Goal))
                return;
            if (TakeStep(way, taps) || GoOnward() || BattleCtrl2.s_inst)
                lostLooks = 0;
            else
                lostLooks++;
        }
        if (!Lately.Contains(errand.Goal))
            Tell($"Lost on the way \"{errand.Way}\" in {Place()}, "
                + $"to touch: {string.Join(" ", Player.Touchable().Select(static thing => thing.Path))}\n{Monkey.Diary}");
    }

    bool TakeStep(string[] way, Dictionary<string, int> taps)
    {
        var things = Player.Touchable();
        foreach (string step in Enumerable.Reverse(way).OrderBy(taps.GetValueOrDefault).Where(step => taps.GetValueOrDefault(step) < MostTapsOfAStep))
        {
            var thing = step.StartsWith('#') ? ScrollTo(step[1..]) : things.Find(thing => Player.Fits(thing, step));
            if (!thing || !Player.Touchable().Contains(thing))
                continue;
            Monkey.Tap(Player.PlaceOf(thing));
            taps[step] = taps.GetValueOrDefault(step) + 1;
            Monkey.Wait(.5);
            return true;
        }
        return false;
    }

    /// <summary>Brings the banner of an event or a chapter into view, or a quest. Returns what to tap.</summary>
    SceneObject? ScrollTo(string id)
    {
        var entry = SceneObject.All<MissionSelect_chapterCell>().Find(banner => banner.m_eventID == id)?.Owner
            ?? SceneObject.All<MissionSelect_chapterBaseCell>().Find(chapter => chapter.Owner.Name == id)?.Owner
            ?? SceneObject.All<chapter_parts>().Find(quest => quest.qID == id)?.Owner;
        if (entry == null)
            return null;
        ListTools.CentreOn(entry.GetAbove<ScrollView>()!, entry);
        Monkey.Wait(.3);
        return entry ? entry.GetAllBelow<Button>().FirstOrDefault(button => button.Owner.Name == "button_main")?.Owner ?? entry : null;
    }

    bool GoOnward()
    {
        var things = Player.Touchable();
        var next = things.Find(static thing => thing.GetAbove<ADVSel2>())
            ?? Onward.Select(name => things.Find(thing => thing.Name == name && !Monkey.Spares(thing))).FirstOrDefault(thing => thing);
        Monkey.Tap(next ? Player.PlaceOf(next) : new(Screen.Width / 2, Screen.Height / 2));
        return next;
    }
}
