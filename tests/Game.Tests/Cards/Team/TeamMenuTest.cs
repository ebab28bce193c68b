/*
 * Opens the real team menu and drives it and its overlays for the derived tests. OpenMenu sets the
 * menu's static start values and loads it, and AwaitMenu returns the instance once it accepts
 * input. The waiting methods share AwaitUncovered, which also holds out until no fade is running,
 * because a screen can exist while still covered. Agree and ReadOutcome carry a question through
 * to its result and end back in the menu.
 */
using static GlassTide.Character_Top;

namespace GlassTide.Tests;

/// <summary>A player with many cards in the real team menu. Only the screens beyond it are empty scenes.</summary>
public abstract class TeamMenuTest() : CardTest(["MenuTop2", MyPageV2Kicker.Scene])
{
    protected static string TextOf(string path)
    {
        var found = SceneObject.Find(path.Split('/')[0])!;
        // Each further name is looked up at any depth below the last find, not just among its
        // children; a missing name throws.
        foreach (string name in path.Split('/').Skip(1))
            found = found.GetAllBelow<Component>().First(component => component.Owner.Name == name).Owner;
        return found.Get<Label>()!.Text;
    }

    protected Character_Top OpenMenu(CharacterTopMode mode = CharacterTopMode.CTM_DECK, selectTabNo tab = selectTabNo.Main)
    {
        s_CharacterTopMode = mode;
        s_selectTabNo = tab;
        s_returnSceneName = MyPageV2Kicker.Scene;
        Scenes.Load(Character_Top.Scene);
        return AwaitMenu();
    }

    protected Character_Top AwaitMenu()
    {
        // Two frames let a requested change begin; otherwise an instance that is about to go could
        // pass the check at once.
        Player.Step(2);
        AwaitUncovered(() => Character_Top.s_inst is { IsDestroyed: false, CanAct: true }, "the team menu");
        Player.Wait(.4);
        return Character_Top.s_inst!;
    }

    protected Character_CardDetail AwaitDetail()
    {
        Character_CardDetail? Open() => SceneObject.All<Character_CardDetail>().FirstOrDefault(detail => detail.CheckSC());
        AwaitUncovered(() => Open(), "the card detail");
        Player.Wait(.6);
        return Open()!;
    }

    protected Sub_Member AwaitEditor()
    {
        // The pattern demands exactly one editor, so the index 0 below is that same one.
        AwaitUncovered(() => SceneObject.All<Sub_Member>() is [var editor] && editor.CheckSC(), "the sub-card editor");
        Player.Wait(.6);
        return SceneObject.All<Sub_Member>()[0];
    }

    /// <summary>Agrees with a double click, and returns the outcome's text.</summary>
    protected string Agree(string button, string question)
    {
        Player.TapWhenReady(button);
        Player.Wait(.6);
        // The place is taken before the first tap, as the button may be gone by the second. The
        // second tap must not trigger the action again.
        var yes = Player.PlaceOf($"{question}/button_yes");
        Player.TapAt(yes);
        Player.TapAt(yes);
        return ReadOutcome();
    }

    protected string ReadOutcome()
    {
        Player.WaitFor("Done");
        Player.Wait(.6);
        string words = TextOf("Done/Message");
        Player.Tap("Done/button_yes");
        AwaitMenu();
        return words;
    }

    protected void AwaitUncovered(Func<bool> isThere, string what) => Player.StepUntil(() => isThere() && !SceneLoader.s_inst!.IsFadeExec(), 15, what);

    protected void Hold(SceneObject what)
    {
        var place = Player.PlaceOf(what);
        Input.PushMove(place);
        Input.PushDown(place);
        // A full second between down and up makes this a hold instead of a tap.
        Player.Wait(1);
        Input.PushUp(place);
        Player.Step(2);
    }

    protected void JumpHome()
    {
        Player.TapWhenReady("shortcut_tab");
        Player.Wait(.6);
        Player.Tap("001");
        AwaitScene(MyPageV2Kicker.Scene);
        Player.Step(2);
        // Going home by the shortcut must also drop the card list and the selected card, as the
        // ordinary way back does.
        Assert.False(List || Character_CardDetail.SelectIDInfo.inst);
    }
}
