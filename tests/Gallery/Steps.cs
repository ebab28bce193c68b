using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>
/// Follows a script, a step a line, as a player would:
/// <code>
/// open NAME            a scene or a page of the gallery
/// wait 1.5             seconds
/// later 5              puts the calendar forward by that many minutes, and stops it there
/// until NAME           waits for an object of that name
/// tap NAME             dialog/close is the "close" below a "dialog"
/// hold NAME            presses it, or a point, and does not let go
/// touch 568,400        a point of the screen, from the bottom left: for figures
/// drag NAME 0,-200     or, slowly enough for a stroke, from a point
/// wheel NAME -3
/// type 瀬名
/// press Escape
/// shoot picture.png    without a name the one given to the tool; "shoot -title" lies beside that, as picture-title.png. It names texts too small to read
/// card ps_nagi03       scrolls the card list to the first card of that kind, and taps it
/// read NAME            taps through talks, taking the first answers, until an object of that name is there
/// banner duel          scrolls the mission top to that event and taps it; "banner duel button_ranking" another of its buttons
/// gacha banner_dawn button1   scrolls the gachas to that banner and taps its button; "g_dawn", the gacha's id, is the one of its sheet
/// level 3              taps the start button of that level of the deep dungeon; "level 3 button_medal" another of its buttons
/// quest q1_1           hands that stage over to the battle, as the final check does; "quest duel/214" against that rival
/// fight Battle         plays the battle by clicks until it is in that phase (BattleCtrl2.ProcPhase); "fight boss" until the boss's caption
/// fight Mission_Top3   the same through results and talks, until that scene is open
/// watch Battle         the same without attacking
/// chain 3              waits until that many fighters are ready, and clicks them in a row; "chain 3 special" flicks the last of them
/// cards ps_nagi04 ...  gives the deck's members these cards, each with its character, for the quests after it
/// own ps_nagi05 ...    puts these cards into the save; screens that open after it show them
/// raise 40             gives the deck's members and their cards that level, for the quests after it
/// special 2            fills the SP gauge and flicks the fighter at that position
/// threat 1             makes the enemy at that position announce its special; it strikes within seconds
/// extremes             makes the save that of somebody with the longest name and the largest numbers; it counts from the next start
/// enrol 0              makes the save that of somebody who has had no lesson after that step; it counts from the next start
/// learn 200            follows the lessons until that step of the tutorial is to be done; "learn" alone, until the screen's lesson is over
/// listen               plays on until a lesson asks for a click; "obey" gives that click
/// follow NAME          the steps of looks/NAME.txt
/// ends                 waits until the game has quit
/// kill                 ends the process as a power cut would
/// </code>
/// </summary>
/// <param name="savePicture">Null without a window: "shoot" does nothing then.</param>
public sealed class Steps(Player player, Action<string>? savePicture, string? picture)
{
    BattlePlayer Battle { get; } = new(player);
    Pupil Pupil { get; } = new(player);

    /// <summary>The file of the script that is called so; null for the names of scenes and pages.</summary>
    public static string? FileOf(string name) =>
        name.EndsWith(".txt", StringComparison.Ordinal) ? Rooms.File(name) : Rooms.File($"looks/{name}.txt") is var file && File.Exists(file) ? file : null;

    public void Follow(string script)
    {
        string file = FileOf(script) ?? throw new PlayFault($"There is no script looks/{script}.txt");
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            string[] words = line.Split(' ', 2, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length == 0 || words[0].StartsWith('#'))
                continue;
            try
            {
                Do(words[0], words.Length > 1 ? words[1] : "");
            }
            catch (Exception e) when (e is PlayFault or FormatException or ArgumentException)
            {
                throw new PlayFault($"{script}:{number}: {line}\n{e.Message}");
            }
        }
    }

    void ReadUntil(string name)
    {
        while (true)
        {
            player.StepUntil(() => SceneObject.Find(name) || Next() || TouchGame.IsWaiting, 30, $"that the talk goes on or {name} appears");
            if (SceneObject.Find(name))
                return;
            if (TouchGame.IsWaiting)
            {
                TouchGame.Answer(player, strokes: true);
                continue;
            }
            player.TapWhenReady(Next()!);
            player.Wait(.4);
        }

        static SceneObject? Next() => SceneObject.All<ADVSel2>().FirstOrDefault()?.Owner
            ?? (ADVCtrl.s_inst?.nextBtn?.hit is { IsRunning: true } mark ? mark.Owner : null);
    }

    void Do(string step, string what)
    {
        int gap = what.LastIndexOf(' ');
        string name = gap > 0 ? what[..gap] : what, rest = what[(gap + 1)..];
        switch (step)
        {
            case "open":
                Rooms.Open(what);
                player.Step(2);
                break;
            case "wait":
                player.Wait(Number(what));
                break;
            case "later":
                var then = Clock.UtcNow.AddMinutes(Number(what));
                Clock.Calendar = () => then;
                break;
            case "until":
                player.WaitFor(what, 30);
                break;
            case "tap":
                player.Tap(what);
                break;
            case "hold":
                var place = what.Contains(',') ? Pair(what) : Player.PlaceOf(what);
                Input.PushMove(place);
                Input.PushDown(place);
                player.Wait(0.2);
                break;
            case "touch":
                player.TapAt(Pair(what));
                break;
            case "drag" when name.Contains(','):
                player.Drag(Pair(name), Pair(rest), frames: 30);
                break;
            case "drag":
                player.Drag(name, Pair(rest));
                break;
            case "wheel":
                player.Wheel(name, Number(rest));
                break;
            case "type":
                player.Type(what);
                break;
            case "press":
                player.Press(Enum.Parse<Key>(what));
                break;
            case "shoot":
                foreach (string tiny in Extremes.TinyTexts())
                    Console.WriteLine($"{what}: {tiny}");
                savePicture?.Invoke(what is "" or ['-', ..] ? PictureWith(what) : what);
                break;
            case "card":
                TapCard(what);
                break;
            case "read":
                ReadUntil(what);
                break;
            case "banner":
                TapInCell<MissionSelect_chapterCell>(cell => cell.m_eventID == name, gap > 0 ? rest : "button_main");
                break;
            case "gacha":
                TapInCell<GachaBanner>(banner => banner.m_assetName == name, rest);
                break;
            case "level":
                TapInCell<stage_root>(cell => cell.m_Level == (int)Number(name), gap > 0 ? rest : "item_button");
                break;
            case "cards":
                Battle.Cards = what.Split(' ');
                break;
            case "own":
                if (ParamWatcher.mst_persona_array.Count == 0)
                    Battle.SignIn();
                CardRooms.Give(what.Split(' '));
                break;
            case "raise":
                Battle.Level = (int)Number(what);
                break;
            case "quest":
                Battle.HandOver(what);
                break;
            case "fight" when what == "boss":
                Battle.FightUntil(() => Battle.Phase == BattleCtrl2.ProcPhase.Intro_QuestStart && BattleCtrl2.s_inst!.IsBossStage());
                break;
            case "fight" when SceneFiles.HasScene(what):
                Battle.FightUntil(() => Scenes.Active.Name == what, what: $"the scene {what}");
                break;
            case "fight" or "watch":
                Battle.PlayUntil(Enum.Parse<BattleCtrl2.ProcPhase>(what), attacks: step == "fight");
                break;
            case "chain":
                Battle.Chain((int)Number(what.Split(' ')[0]), endsWithSpecial: what.EndsWith(" special", StringComparison.Ordinal));
                break;
            case "special":
                Battle.Special((int)Number(what));
                break;
            case "threat":
                Battle.Threat((int)Number(what));
                break;
            case "enrol":
                Pupil.Enrol((int)Number(what));
                break;
            case "extremes":
                Extremes.Fill();
                break;
            case "learn" when what == "":
                Pupil.FinishLesson();
                break;
            case "learn":
                Pupil.LearnUntil((int)Number(what));
                break;
            case "listen":
                Pupil.AwaitRequest();
                break;
            case "obey":
                Pupil.Obey();
                break;
            case "follow":
                Follow(what);
                break;
            case "ends":
                player.StepUntil(() => World.HasQuit, 2, "that the game has quit");
                break;
            case "kill":
                Process.GetCurrentProcess().Kill();
                break;
            default:
                throw new FormatException(
                    $"there is no step \"{step}\": there are open, wait, later, until, tap, hold, touch, drag, wheel, "
                        + "type, press, shoot, read, card, banner, level, cards, own, raise, quest, fight, "
                        + "watch, chain, special, threat, extremes, enrol, learn, listen, obey, follow, ends, kill");
        }
    }

    public void TapCard(string kind)
    {
        player.StepUntil(() => Character_CardSelect.s_inst is { isCenterFinished: true, IsShown: true }, 10, "the card list");
        var list = Character_CardSelect.s_inst!;
        int position = list.lstCards.FindIndex(card => card.name == kind);
        if (position < 0)
            throw new PlayFault($"The list has no {kind}: it has {string.Join(", ", list.lstCards.Select(card => card.name))}");
        bool hasArrived = false;
        list.CentreOn(position, () => hasArrived = true);
        player.StepUntil(() => hasArrived && list.dicDispCards.GetValueOrDefault(position) is { m_isLoadDone: true }, 10, $"the art of {kind}");
        player.Tap(list.dicDispCards[position].m_empty.Owner);
    }

    void TapInCell<T>(Predicate<T> isWanted, string button) where T : Component
    {
        player.StepUntil(() => SceneObject.All<T>().Exists(isWanted), 10, $"the {typeof(T).Name}");
        var cell = SceneObject.All<T>().Find(isWanted)!.Owner;
        ListTools.CentreOn(cell.GetAbove<ScrollView>()!, cell);
        player.Step(2);
        player.TapWhenReady(cell.GetAllBelow<Button>().First(found => found.Owner.Name == button).Owner);
    }

    string PictureWith(string suffix) => picture == null
        ? throw new FormatException("shoot needs a file name: here, or as the tool's last argument")
        : Path.ChangeExtension(picture, null) + suffix + ".png";

    static Vector2 Pair(string text) => new(Number(text.Split(',')[0]), Number(text.Split(',')[^1]));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
