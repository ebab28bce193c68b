/*
 * Fills one of three alternative layouts and plays its entrance and exit. One of the SetStats
 * methods has to come first: through Choose it activates the matching root, deactivates the other
 * two and points mstPos and fxPos at it; until then both are null. The texts then come from
 * ParamWatcher or from the record passed in. Disp is independent of this and only tracks isDisp
 * and plays tweens, so a panel can be refilled without repeating its entrance.
 */
namespace GlassTide;

/// <summary>The status panel below a character of the talk selection, in one of three variants: partner, trainer or an event's host.</summary>
public class CommuSel_CS : Component
{
    const int FullAffection = 100;

    /// <summary>The tween group in which a full heart glints.</summary>
    const int Glinting = 2;

    [Required] public CharaStatus chara_status_root = null!;
    [Required] public EnemyStatus enemy_status_root = null!;
    [Required] public EventStatus event_status_root = null!;

    /// <summary>Of the variant in use: its root, which the page moves, and the parent of its effects.</summary>
    [NotAuthored] public SceneObject? mstPos, fxPos;

    [NotAuthored] public bool isDisp;

    /// <summary>
    /// A character without an entry in ParamWatcher.charas gets only the name; the other labels,
    /// the heart and the bar keep what they showed before.
    /// </summary>
    public void SetStats(string cid)
    {
        var status = chara_status_root;
        Choose(status);
        status.labName.Text = ParamWatcher.GetShortName(cid);
        if (ParamWatcher.charas?.GetObject(cid) is not { } chara)
            return;
        int dp = JsonUtil.GetInt(chara, "dp");
        int level = JsonUtil.GetInt(chara, "level");
        status.labCP.Text = Number(chara, "require_cp");
        status.labLv.Text = LevelGauge.Whole(level);
        // The cast keeps the fraction: a dp of 45 fills 0.45 of the heart, where integer division
        // would give 0 for everything below 100.
        status.sprHeart.Fill = dp / (float)FullAffection;
        status.twcHeartFx.Play(dp == FullAffection ? Glinting : TweenGroup.Rest);
        status.sprBar.Jump(LevelGauge.OfChara(level, JsonUtil.GetDouble(chara, "chara_exp")).Fill);
    }

    public void SetStats_mT(Json jo)
    {
        Choose(enemy_status_root);
        enemy_status_root.sprElement.Picture = PersonalityInfo.GetCardElementSpriteName(PersonalityInfo.GetElement(jo.GetText("element")));
        enemy_status_root.labName.Text = ParamWatcher.GetShortName(jo.GetText("mst_chara_id"));
        enemy_status_root.labBP.Text = Number(jo, "require_bp");
        enemy_status_root.labStage.Text = Number(jo, "trainer_lv");
    }

    public void SetStats_mE(string cid, Json jo)
    {
        Choose(event_status_root);
        event_status_root.labName.Text = ParamWatcher.GetShortName(cid);
        event_status_root.labCP.Text = Number(jo, "require_cp");
    }

    /// <summary>
    /// A request for the state already in effect is dropped, so repeated calls don't restart the
    /// tween. As isDisp starts out false, a first call with false plays nothing.
    /// </summary>
    public void Disp(bool fl)
    {
        if (fl == isDisp)
            return;
        isDisp = fl;
        Owner.Send(nameof(TweenCtrl.PlayGroup), fl ? TweenGroup.In : TweenGroup.Out);
    }

    static string Number(Json record, string key) => LevelGauge.Whole(JsonUtil.GetInt(record, key));

    /// <summary>
    /// The variant is matched by reference, so it has to be one of the three fields; any other
    /// would leave all three roots inactive.
    /// </summary>
    void Choose(Variant used)
    {
        foreach (var variant in (Variant[])[chara_status_root, enemy_status_root, event_status_root])
            variant.root.Active = variant == used;
        mstPos = used.root;
        fxPos = used.fxPos;
    }

    [SceneRecord]
    public class Variant
    {
        public SceneObject root = null!, fxPos = null!;
    }

    public class CharaStatus : Variant
    {
        public Sprite sprHeart = null!;
        public Gauge sprBar = null!;
        public Label labName = null!, labLv = null!, labCP = null!;
        public TweenCtrl twcHeartFx = null!;
    }

    public class EnemyStatus : Variant
    {
        public Sprite sprElement = null!;
        public Label labName = null!, labBP = null!, labStage = null!;
    }

    public class EventStatus : Variant
    {
        public Label labName = null!, labCP = null!;
    }
}
