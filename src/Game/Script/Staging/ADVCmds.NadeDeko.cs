using System.Numerics;

namespace GlassTide;

// The touch game, "nade_deko": the player strokes or flicks somebody on the stage. A controller whose scene has the template
// touch_kit binds the keyword to CmdFunc_NadeDeko.
public partial class ADVCmds
{
    /// <summary>Shown along a stroke and at a flick, like <see cref="touchEF"/>.</summary>
    public SceneObject? nadeEF, dekopinEF;

    /// <summary>Tell the player which gestures count.</summary>
    public SceneObject? guide_nadenade, guide_dekopin;

    /// <summary>Seconds: the longest flick and the shortest stroke; the least pause between a stroke's effects.</summary>
    public float dekopin_timeLim = .1f, nadenade_timeLim = .1f, nadeef_interval = 1.5f;

    /// <summary>The shortest stroke. The pointer is told in units of the interface, so it is the same in every window.</summary>
    public float nadenade_dist = 10;

    /// <summary>The game's step among the engine's. It outlasts the command while a stroking finger stays down.</summary>
    LinkedListNode<Action>? llnNadedeko;

    public bool CmdFunc_NadeDeko()
    {
        var command = jsonCmd;
        bool Counts(string gesture) => !command.Has(gesture) || command.GetBool(gesture);
        var (dekopin, nadenade) = (Counts("dekopin"), Counts("nadenade"));
        if (!dekopin && !nadenade)
        {
            Log.Info($"{ADVCore.PageName}: both of nadenade and dekopin are false");
            return Refuse();
        }
        if (HasBadQuestion)
            return Refuse();
        ShowTouchGuides(dekopin, nadenade);
        ShowQuestion(Args.TextOrBlank("nameStr") ?? ParamWatcher.GetShortName(Args.TextOrBlank("icon")));
        var game = new NadeDeko(dekopin, nadenade, dekopin_timeLim, nadenade_timeLim, nadenade_dist, nadeef_interval);
        Init_NadeDeko(game, command);
        return WaitUntil(() => game.nadedekoResult != NadeDeko.Gesture.None, then: () =>
        {
            Reply("select", game.nadedekoResult == NadeDeko.Gesture.Stroke ? "nadenade" : "dekopin");
            Close();
        }, cancelled: () =>
        {
            StopNadeDeko();
            Close();
        });

        void Close()
        {
            ClearQuestion();
            ShowTouchGuides(dekopin: false, nadenade: false);
        }
    }

    protected void ShowTouchGuides(bool dekopin, bool nadenade)
    {
        if (guide_dekopin)
            guide_dekopin.Active = dekopin;
        if (guide_nadenade)
            guide_nadenade.Active = nadenade;
    }

    /// <summary>How the touched one answers a gesture; both commands bear that name already.</summary>
    /// <param name="preAnime">Null unless the page gave one that changes pose or face.</param>
    protected virtual void PlayGestureAnime(Json anime, Json? preAnime) => CmdFunc_CharAnimeCore(preAnime ?? anime);

    void Init_NadeDeko(NadeDeko game, Json command)
    {
        StopNadeDeko();
        b_touch = false;
        touch_cid = "";
        llnNadedeko = ADVCore.additionalUpdateFunc.AddLast(() => Exec_NadeDeko(game, command));
    }

    void Exec_NadeDeko(NadeDeko game, Json command)
    {
        var touch = PrimaryTouch;
        if (b_touch && touch.IsDown && !touch.Ended)
            HoldTouch(game, command, touch.Point);
        else if (b_touch)
            ReleaseTouch(game, command);
        else if (touch.Began)
        {
            DispTouchEffect(touch.Point, touchEF);
            game.Press(touch.Point);
            b_touch = true;
            FindTouched();
            // A tap on a touchpad is over within its frame.
            if (!touch.IsDown)
                ReleaseTouch(game, command);
        }
    }

    void HoldTouch(NadeDeko game, Json command, Vector2 point)
    {
        if (touch_cid.Length == 0)
            FindTouched();
        var before = game.nadedekoResult;
        bool isEffectDue = game.Hold(point, Clock.Delta, touch_cid.Length > 0);
        if (game.nadedekoResult != before)
            AnswerGesture(command, "nadeAnime");
        if (!isEffectDue)
            return;
        DispTouchEffect(point, nadeEF);
        VOXEMan.Play("com_nadenade");
    }

    void ReleaseTouch(NadeDeko game, Json command)
    {
        b_touch = false;
        if (game.Release(touch_cid.Length > 0))
        {
            AnswerGesture(command, "dekoAnime");
            DispTouchEffect(game.touch_org, dekopinEF);
            VOXEMan.Play("com_dekopin");
        }
        if (game.nadedekoResult != NadeDeko.Gesture.None)
            StopNadeDeko();
    }

    /// <summary>Who was touched once stays the one, also for a later press beside them.</summary>
    void FindTouched()
    {
        if (GetTouchChara(curCam, out _) is { } model && castDic.ContainsKey(model.Name))
            touch_cid = model.Name;
    }

    void AnswerGesture(Json command, string key)
    {
        if (command.GetObject(key) is not { } anime)
            return;
        var preAnime = command.GetObject("preAnime") is { } pre && (pre.Has("param") || pre.Has("faceShape") || pre.Has("faceCol")) ? pre : null;
        anime["name"] = touch_cid;
        preAnime?["name"] = touch_cid;
        PlayGestureAnime(anime, preAnime);
    }

    void StopNadeDeko()
    {
        // After a restart of the engine the node is in no list.
        llnNadedeko?.List?.Remove(llnNadedeko);
        llnNadedeko = null;
    }
}
