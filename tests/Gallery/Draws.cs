/*
 * Runs a whole draw as one coroutine: scripts before the draw, rewards from the service, one
 * cut-in for each rarity drawn, the result, and the closing script. Present hides the menu first
 * and shows it last, so no second draw starts from it in between. Single cut-ins and the
 * strengthening scene go through Alone, which handles the menu in the same way. Begin has to
 * finish Script.Init before the menu appears.
 */
using System.Collections;

namespace GlassTide.Gallery;

/// <summary>Leads <see cref="ADVGacha"/> through a draw in the order of the gacha screen, with bare pictures for cards.</summary>
public sealed class Draws : Component
{
    const string GachaId = "memory";

    [Required] public ADVGacha Script = null!;
    [Required] public SceneObject Menu = null!, Result = null!, Cards = null!;

    bool isResultLeft;

    protected override void OnStarted() => StartTask(Begin());

    protected override void OnDestroyed() => GuideWin.DestWinChara(true);

    [Message] void Draw(int count) => StartTask(Present(count));

    /// <summary>A cut-in without the luck that it takes: "no", "sr" or "lr".</summary>
    [Message] void Show(string rarity) => StartTask(Alone(CutIn(rarity)));

    [Message] void Strengthen() => StartTask(Alone(Workshop()));

    [Message] void Leave() => isResultLeft = true;

    /// <summary>
    /// Turns a call that reports through a callback into something a coroutine can yield on. A
    /// callback that comes before start returns counts too; if it never comes, the wait never ends.
    /// </summary>
    static IEnumerator Until(Action<Action> start)
    {
        bool isDone = false;
        start(() => isDone = true);
        while (!isDone)
            yield return null;
    }

    /// <summary>
    /// Both bounds are inclusive: 7 and more is "lr", 4 to 6 is "sr", and anything less is "no".
    /// </summary>
    static string RarityOf(Json reward) => reward.GetLong("rare") switch { >= 7 => "lr", >= 4 => "sr", _ => "no" };

    IEnumerator Begin()
    {
        yield return Rehearsal.Prepare();
        var gacha = new Json { ["mst_gacha_id"] = GachaId, ["mst_chara_id"] = "nagi", ["seq_name"] = "CAS_tidepool" };
        yield return Until(done => Script.Init(new Json { ["gachas"] = Json.Array([gacha]) }, true, done));
        Script.GetGuideText("gachaBanner2");
        Menu.Active = true;
    }

    IEnumerator Present(int count)
    {
        Menu.Active = false;
        yield return Until(done => Script.PreGachaScript(false, GachaId, done));
        var service = EndPoints.s_inst!;
        List<Json> rewards = [];
        // The service draws one card a time, and keeps it: but these are only to be looked at.
        var save = LocalSave.Read();
        for (int i = 0; i < count; i++)
            yield return service.ExCall(service.gacha(GachaId, false, "jewel", 0),
                (_, text) => rewards.AddRange(Json.Parse(text)!["rewards"]!.Items), true);
        LocalSave.Write(save);
        // The sort and RarityOf read "rare" further down, so it is set from the personality's
        // entry before either runs.
        rewards.ForEach(reward => reward["rare"] = (int)PersonalityInfo.Find(reward.GetText("name"))!.m_rarity);
        Script.SetGachaJson(new Json { ["rewards"] = Json.Array([.. rewards]) });
        yield return Until(done => Script.BeforGachaScript(false, GachaId, done));
        Script.DestGachaScript();

        // Sorting first makes the groups come in the order no, sr, lr, so a draw of ten plays
        // three cut-ins at most.
        foreach (var group in rewards.OrderBy(reward => reward.GetLong("rare")).GroupBy(RarityOf))
        {
            yield return CutIn(group.Key, () => Lay(group, count));
            yield return Wait.Seconds(.6);
        }
        yield return Until(done => Script.StartGachaScript(false, null, done));
        (Result.Active, isResultLeft) = (true, false);
        // Leave sets the flag. It is cleared as the result opens, so an earlier Leave does not
        // count.
        while (!isResultLeft)
            yield return null;
        Result.Active = false;
        yield return Until(done => Script.PostGachaScript(false, GachaId, done));
        Script.DestGachaScript();
        // Lay numbers cards by the children already there, so the next draw has to start with
        // none.
        Cards.Children.ToList().ForEach(card => card.Destroy());
        Menu.Active = true;
    }

    /// <summary>
    /// What whileWhite changes is done between WhiteOut and WhiteIn, so the cards do not pop up in
    /// plain view.
    /// </summary>
    IEnumerator CutIn(string rarity, Action? whileWhite = null)
    {
        yield return Until(done => Script.PlayCutIn(GachaId, rarity, done));
        Script.WhiteOut(.0001f);
        whileWhite?.Invoke();
        CASeqMan.ResetEye();
        do
            yield return null;
        while (!CASeqMan.IsResetEye());
        Script.DestCutIn();
        Script.WhiteIn(.5f);
        while (Script.IsExecWipe())
            yield return null;
    }

    IEnumerator Workshop()
    {
        yield return Until(done => Script.Init("imoto", "CAS_cardstrengthen", done));
        yield return Until(done => Script.PlayCutIn(done, false));
        yield return Wait.Seconds(1.5);
        Script.DestCutIn();
    }

    /// <summary>
    /// The iterator passed in runs nothing until it is yielded here, so the menu is hidden and the
    /// previous script destroyed before the cut-in begins.
    /// </summary>
    IEnumerator Alone(IEnumerator cutIn)
    {
        Menu.Active = false;
        Script.DestGachaScript();
        yield return cutIn;
        Menu.Active = true;
    }

    void Lay(IEnumerable<Json> rewards, int count)
    {
        foreach (var reward in rewards)
        {
            // Counted before the copy joins, so the first card gets 0 and a later rarity goes on
            // where the last one stopped.
            int place = Cards.Children.Count;
            var card = SceneFiles.Template("gallery_card")!.Copy(Cards);
            card.Get<KitPicture>()!.Bundle = reward.GetText("name") + (count == 1 ? "_l" : "_m");
            // Several cards stand in rows of five: place 7 gets x = (2 - 2) * 170 = 0 and y = 104
            // - 208 = -104. A single card keeps its template's position and is enlarged.
            if (count == 1)
                card.LocalScale *= 2.1f;
            else
                card.LocalPosition = new((place % 5 - 2) * 170, 104 - place / 5 * 208, 0);
        }
    }
}

sealed class Gacha : IExhibit
{
    public void Build() => SceneFiles.Template("gallery_draws")!.Copy();
}
