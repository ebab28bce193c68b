using GlassTide.Gallery;

namespace GlassTide.Tests;

/// <summary>A player who has logged in and is about to start a quest. <see cref="Battle"/> plays it with the pointer.</summary>
public abstract class BattleTest : LocalTest
{
    protected BattleTest() => Battle = new(Player);

    protected BattlePlayer Battle { get; }

    protected static BattleCtrl2 Controller => BattleCtrl2.s_inst!;
    protected static BattleInfo2 Info => BattleInfo2.s_inst!;
    protected static string Music => VOXEMan.GetPlayInfo(VOXEMan.bgmID)?.rid ?? "";

    /// <summary>Hands a stage over and steps to its first fight, without the talks around it.</summary>
    /// <param name="changes">Alter the reply to the battle's start.</param>
    protected void StartFight(string stage, params Action<Json>[] changes)
    {
        Battle.HandOver(stage, reply =>
        {
            BattlePlayer.WithoutTalks(reply);
            foreach (var change in changes)
                change(reply);
        });
        Battle.PlayUntil(BattleCtrl2.ProcPhase.Battle);
    }

    /// <summary>Pauses the fight, gives up and confirms.</summary>
    protected void GiveUp()
    {
        Player.Press(Key.Escape);
        Player.TapWhenReady("give_up");
        Player.TapWhenReady("yes");
    }

    /// <summary>Every deck of the reply at its highest levels.</summary>
    protected static void StrongDecks(Json reply)
    {
        foreach (var member in (reply.GetArray("decks")?.Items ?? []).Append(reply["deck"]!).SelectMany(deck => deck["charas"]!.Items))
        {
            member["chara_exp"] = int.MaxValue;
            member["persona_exp"] = int.MaxValue;
        }
    }

    /// <summary>Enemies whom a new player cannot stand.</summary>
    protected static void StrongEnemies(Json reply)
    {
        foreach (var enemy in reply["stage"]!["wave"]!.Items.SelectMany(wave => wave["enemy"]!.Items))
        {
            enemy["lv"] = 99;
            enemy["card_lv"] = 99;
        }
    }

    protected static Action<Json> FirstWaves(int count) => reply => reply["stage"]!["wave"] = Json.Array(reply["stage"]!["wave"]!.Items.Take(count));

    protected static Action<Json> StageKey(string key, Json value) => reply => reply["stage"]![key] = value;
}
