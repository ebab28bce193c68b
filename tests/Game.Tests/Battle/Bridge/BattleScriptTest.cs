namespace GlassTide.Tests;

/// <summary>The battle's script controller out of its template, with the game's tables and a small quest, but without a fight.</summary>
public abstract class BattleScriptTest : ScriptTest
{
    protected BattleScriptTest()
    {
        EndPoints.build_local_master(EndPoints.api_get_master);
        ADVCore.SetUp();
        Player.StepUntil(() => ADVCore.s_inst!.initOk);
        Adv = SceneFiles.Template("battle/script")!.Copy().Get<ADVBattle>()!;
        Adv.SetData(Quest());
        Step();
    }

    protected ADVBattle Adv { get; }

    /// <summary>Two members, and in each of two waves a shade and two people who look alike.</summary>
    protected static Json Quest() => Json.Parse("""
        {
          "deck": { "charas": [
            { "position": 1, "mst_chara_id": "nagi", "mst_persona_id": "ps_nagi01", "chara_exp": 0, "persona_skill_exp": 0, "skill_lv": 3 },
            { "position": 2, "mst_chara_id": "toma", "mst_persona_id": "ps_toma01", "persona_exp": 0, "boosters": [{ "mst_persona_id": "ps_nagi01" }] } ] },
          "stage": { "type": "story", "wave": [
            { "id": 1, "enemy": [
              { "position": 1, "mst_enemy_id": "en_shizuku", "persona_id": "ep_shizuku1" },
              { "position": 2, "mst_enemy_id": "riku", "persona_id": "ps_riku01", "use_sp_rate": 50 },
              { "position": 3, "mst_enemy_id": "riku", "persona_id": "ps_riku01", "use_sp_rate": 50 },
              { "position": 4, "mst_enemy_id": "iori", "persona_id": "ps_iori01", "use_sp_rate": 0 } ] },
            { "id": 2, "enemy": [{ "position": 1, "mst_enemy_id": "en_kasa", "persona_id": "no_such_card" }] } ] }
        }
        """)!;

    protected void LoadCast(int stage)
    {
        bool isLoaded = false;
        Adv.LoadCharas(stage, false, null, () => isLoaded = true);
        Player.StepUntil(() => isLoaded, 30, "the cast");
    }

    /// <summary>Sends an event and plays on until its completion; returns what that was given.</summary>
    protected Json? Await(Action<Action<Json?>> start, Action? meanwhile = null)
    {
        var answers = new List<Json?>();
        start(answers.Add);
        meanwhile?.Invoke();
        Player.StepUntil(() => answers.Count > 0, 10, "the page's answer");
        Player.StepUntil(() => ADVCore.IsIdle, 20, "the end of the page's commands");
        Step(5);
        return Assert.Single(answers);
    }

    /// <summary>The texts of all labels that are drawn below an object.</summary>
    protected static List<string> TextsOn(Component widget) => [.. widget.Owner.GetAllBelow<Label>().Select(label => label.Text).Where(text => text != "")];
}
