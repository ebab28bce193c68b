/*
 * Binds the words that a talk's page can send to their handlers. A handler reads Args, sets a
 * widget going and returns true if there is nothing to wait for; otherwise it hands a condition or
 * callback to one of the wait helpers, which ties the command's end to the widget. The character
 * meters read the record of target in ParamWatcher, so that has to be up to date before their
 * commands arrive. A gesture in two parts is spread over frames: PlayGestureAnime stores the
 * second animation and UpdateGestureAnime, which needs calling on each update, starts it.
 */
namespace GlassTide;

// The keywords of a talk, and the handlers of meters, shakes and gestures.
public partial class ADVCtrl
{
    /// <summary>Seconds that meters take unless the page says otherwise.</summary>
    const float DereUpTime = 1.5f, ExpUpTime = 1 / 3f;

    /// <summary>Seconds between the two animations of a gesture: the first has to be seen for a frame, or the second would not restart.</summary>
    const float GestureDelay = .033333f;

    const int BoostShown = 1, BoostHidden = 2;

    [Required] public ADVDereMeter dereMeter = null!;
    [Required] public ADVCharaLvMeter charaLvMeter = null!;
    [Required] public ADVPlayerLvMeter playerLvMeter = null!;

    /// <summary>The effect of "dereOn"; it has to destroy itself.</summary>
    [Required] public SceneObject dereEF = null!;

    /// <summary>Group 1 flashes the screen red.</summary>
    [Required] public TweenCtrl twRed = null!;

    [Required] public CameraShake2 shake = null!;

    /// <summary>Its first label shows the boost; its first tween control shows it with group 1 and hides it with group 2.</summary>
    [Required] public SceneObject boost_root = null!;

    /// <summary>The affection of <see cref="target"/>, 0 to 100.</summary>
    [NotAuthored] public int dere_p;

    /// <summary>The animation of a gesture that waits behind its "preAnime".</summary>
    Json? nadecoAnime;

    /// <summary>
    /// Seconds still to wait, and the frame in which the first animation began.
    /// </summary>
    float nadecoAnimeWait;
    int nadecoFrame;

    /// <summary>
    /// Looked up on each use, so it follows changes of target and of the player's data; null
    /// without a target or for a character not in charas.
    /// </summary>
    static Json? TargetChara => string.IsNullOrEmpty(target) ? null : ParamWatcher.charas?.GetObject(target);

    /// <summary>Shows or hides the affection meter; while it is shown, the talk's text goes into it.</summary>
    public void DispDereMeter(bool on)
    {
        dereMeter.SetDere(dere_p);
        dereMeter.Disp(on);
        textDispWin.Clear();
        textDispWin.area = on ? dereMeter.labText : labelTextArea;
        textFuncWin.Bind(textDispWin.area);
    }

    /// <summary>
    /// An animation that the page asks for replaces a waiting gesture; otherwise the gesture's
    /// second part would override it a moment later. CmdFunc_IM_CharAnime does the same.
    /// </summary>
    public override bool CmdFunc_CharAnime()
    {
        nadecoAnime = null;
        return base.CmdFunc_CharAnime();
    }

    public override bool CmdFunc_IM_CharAnime()
    {
        nadecoAnime = null;
        return base.CmdFunc_IM_CharAnime();
    }

    protected override void RegisterOwn()
    {
        Keyword("end", CmdFunc_EndTalk);
        Keyword("fadein", () => AfterLoading(CmdFunc_FadeIn));
        Keyword("sendResult", CmdFunc_SendResult);
        Keyword("dispDereMeter", CmdFunc_DispDereMeter);
        Keyword("dereMeterUp", CmdFunc_DereMeterUp);
        Keyword("dereOn", CmdFunc_DereOn);
        Keyword("cardIn", CmdFunc_CardIn);
        Keyword("cardOut", CmdFunc_CardOut);
        Keyword("nade_deko", CmdFunc_NadeDeko);
        RegisterSel2();
        Keyword("charaMeterUp", CmdFunc_CharaMeterUp);
        Keyword("charaMeterWait", CmdFunc_CharaMeterWait);
        Keyword("dispPlayerExp", CmdFunc_DispPlayerExp);
        Keyword("damageEffect", CmdFunc_DamageEffect);
        Keyword("shakeStart", CmdFunc_ShakeStart);
        Keyword("shakeStop", CmdFunc_ShakeStop);
        RegisterCardThumb();
        Keyword("dispBoostScale", CmdFunc_DispBoostScale);
        Keyword("undispBoostScale", () => PlayBoost(BoostHidden));
        Keyword("fadeinExCommu", CmdFunc_FadeInExCommu);
        Keyword("dispEventResult", CmdFunc_DispEventResult);
        Keyword("getCommuEventSelData", () => Reply("data", EventSelection()));
    }

    /// <summary>
    /// Without a preAnime the gesture plays at once. With one, that plays now and a copy of the
    /// gesture waits, replacing any that was waiting before.
    /// </summary>
    protected override void PlayGestureAnime(Json anime, Json? preAnime)
    {
        CmdFunc_CharAnimeCore(preAnime ?? anime);
        if (preAnime == null)
            return;
        nadecoAnime = anime.Copy();
        nadecoAnimeWait = GestureDelay;
        nadecoFrame = Clock.Frame;
    }

    /// <summary>
    /// The frame that started the first animation does not count. At 60 frames a second the next
    /// one leaves about 0.0167 of the 0.033333 seconds, and the one after falls just below zero and
    /// plays the gesture; a single slow frame of 0.05 seconds is enough by itself.
    /// </summary>
    void UpdateGestureAnime()
    {
        if (nadecoAnime is not { } anime || nadecoFrame == Clock.Frame)
            return;
        nadecoAnimeWait -= Clock.Delta;
        if (nadecoAnimeWait >= 0)
            return;
        // Emptied before playing, so that the gesture starts only once.
        nadecoAnime = null;
        CmdFunc_CharAnimeCore(anime);
    }

    bool CmdFunc_DispDereMeter()
    {
        DispDereMeter(Args.Flag("on") ?? true);
        return true;
    }

    bool CmdFunc_DereMeterUp()
    {
        if (TargetChara is not { } chara)
            return true;
        // Opened before dere_p changes, so a hidden meter appears with the earlier value.
        if (!dereMeter.IsDisp())
            DispDereMeter(true);
        dere_p = JsonUtil.GetInt(chara, "dp");
        // dDp is what was gained: with a dp of 60 and a dDp of 5 the meter runs from 55 to 60.
        return WaitForCall(done => dereMeter.MeterUp(dere_p - JsonUtil.GetInt(chara, "dDp"), dere_p, Args.Seconds() ?? DereUpTime, done));
    }

    bool CmdFunc_DereOn()
    {
        var effect = Telop.Play(dereEF, panel!.Owner);
        return WaitUntil(() => !effect);
    }

    /// <summary>
    /// Unlike "dereMeterUp", which passes over a missing target, this refuses the command. If the
    /// page does not wait here, it can do so later with "charaMeterWait".
    /// </summary>
    bool CmdFunc_CharaMeterUp()
    {
        if (TargetChara is not { } chara)
            return RefuseWith("target is not setted");
        charaLvMeter.nextBtn = nextBtn;
        charaLvMeter.c3Panel = panel;
        charaLvMeter.SetJSON(chara);
        charaLvMeter.StartCounter(Args.Seconds() ?? ExpUpTime);
        return !IsAwaited || CmdFunc_CharaMeterWait();
    }

    bool CmdFunc_CharaMeterWait() => WaitUntil(() => !charaLvMeter.IsExec());

    bool CmdFunc_DispPlayerExp()
    {
        playerLvMeter.SetValue();
        playerLvMeter.StartCounter(Args.Seconds() ?? ExpUpTime);
        return WaitUntil(() => !playerLvMeter.IsExec());
    }

    /// <summary>
    /// Without a current camera the whole effect is skipped, the red flash included.
    /// </summary>
    bool CmdFunc_DamageEffect()
    {
        if (!curCam)
            return true;
        shake.m_target = curCam.Owner;
        shake.DoShake();
        twRed.Play(TweenGroup.In);
        return WaitUntil(() => !shake.IsShaking());
    }

    bool CmdFunc_ShakeStart()
    {
        if (!curCam)
            return true;
        int count = Args.Int("count") ?? shake.shakeCount;
        shake.m_target = curCam.Owner;
        shake.DoShake(count, Args.Float("power") ?? shake.shakePower, Args.Float("speed") ?? shake.shakeSpeed);
        // A negative count is not waited for, so the page can go on and send "shakeStop" itself.
        return count < 0 || WaitUntil(() => !shake.IsShaking());
    }

    bool CmdFunc_ShakeStop()
    {
        shake.StopShake();
        return true;
    }

    bool CmdFunc_DispBoostScale()
    {
        boost_root.GetBelow<Label>()?.Text = "X" + LevelGauge.Whole(CommuSelCtrl3.boost_scale);
        return PlayBoost(BoostShown);
    }

    /// <summary>
    /// Without a tween control there is nothing to play or wait for, and the command counts as
    /// done.
    /// </summary>
    bool PlayBoost(int group)
    {
        if (boost_root.GetBelow<TweenCtrl>() is not { } control)
            return true;
        control.Play(group);
        return !IsAwaited || WaitUntil(() => !IsMoving(control));
    }

    /// <summary>
    /// Adds the target to a copy, so that the shared joEvent stays as it is. Without joEvent the
    /// reply is null, and without eventInfo it lacks "targetPoint".
    /// </summary>
    static Json? EventSelection()
    {
        var data = CommuSelCtrl3.joEvent?.Copy();
        if (data != null && CommuSelCtrl3.eventInfo is { } info)
            data["targetPoint"] = JsonUtil.GetDouble(info, "target_point");
        return data;
    }
}
