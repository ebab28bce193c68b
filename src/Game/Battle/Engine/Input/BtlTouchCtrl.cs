using System.Numerics;

namespace GlassTide;

/// <summary>
/// Turns the pointer into battle commands. A tap on a ready fighter starts or extends a chain, which attacks when no further tap
/// follows; a flick uses the special; a tap on an opponent moves the sight. The battle is paused while a chain is being built.
/// <list type="bullet">
/// <item>BtlTouchCtrl.cs: the gestures</item>
/// <item>BtlTouchCtrl.Marks.cs: picking a fighter, and the marks that a chain shows</item>
/// </list>
/// </summary>
public sealed partial class BtlTouchCtrl : Component
{
    public const string PauseKey = "BtlTouchCtrl";

    /// <summary>Input steps after a release in which it may still count as a flick.</summary>
    const int FlickWindow = 5;

    const float ComboLinkPointSeconds = 0.5f;

    public static BtlTouchCtrl? s_inst;

    /// <summary>A chain attacks this many seconds after its last tap.</summary>
    public float attackDelayTime = 0.35f;

    /// <summary>The pulse of a tapped fighter.</summary>
    public float touchActScale = 2, touchActTime = 0.3f;

    /// <summary>The shortest flick, in units of the logical screen.</summary>
    public float minDistance = 32;

    readonly List<CharCtrl2> c_link = [];
    bool isOn, isTouch, tapIgnore, swipeIgnore;
    Vector2 touchOrg, touchLast;

    /// <summary>The fighter under the press, and the one whose release may be a flick.</summary>
    CharCtrl2? tcc2, tcc2sp;

    /// <summary>The last release was far enough from its press.</summary>
    bool swipeOn;

    int swipeChkFrame;

    /// <summary>Seconds until the chain attacks.</summary>
    float atkDelayTC;

    static BtlTouchCtrl() => World.ResetsStaticsOf(typeof(BtlTouchCtrl));

    public enum ActType { Attack, Special, ComboSpecialFinish, Target }

    /// <summary>One command, from the pointer or from the AI.</summary>
    public sealed class TouchInfo
    {
        public ActType type;

        /// <summary>Position ids in the order of the taps.</summary>
        public List<string> lst = [];
    }

    static BattleCtrl2 Ctrl => BattleCtrl2.s_inst!;

    public void On(bool fl)
    {
        if (fl && !isOn)
        {
            isTouch = false;
            tcc2 = null;
        }
        isOn = fl;
    }

    public void IgnoreTap(bool flg) => tapIgnore = flg;

    public void IgnoreSwipe(bool flg) => swipeIgnore = flg;

    public void _SetPause(bool fl) => BattleCtrl2.SetPauseKey(fl, PauseKey);

    /// <summary>Ends the chain without a command; its fighters can be tapped again.</summary>
    public void DropChain()
    {
        if (c_link.Count == 0)
            return;
        foreach (var cc in c_link)
            cc.Touch(false);
        ClearLinkPoint(null);
        EndChain();
    }

    /// <summary>One input step; the fight calls it every frame in which the player may act.</summary>
    public void UpdateImpl()
    {
        if (!isOn || Ctrl.BattleIsUp())
            return;
        if (tcc2sp && --swipeChkFrame < 0)
            tcc2sp = null;
        if (tcc2sp && swipeOn)
            ResolveFlick(tcc2sp);
        if (atkDelayTC > 0)
            atkDelayTC -= Clock.Delta;
        if (c_link.Count > 0 && atkDelayTC <= 0 && !tcc2 && !tcc2sp)
            ReleaseChain();
        ReadPointer();
    }

    protected override void OnCreated() => s_inst = this;

    protected override void OnDestroyed()
    {
        if (s_inst == this)
            s_inst = null;
    }

    /// <summary>A flick that cannot be paid for leaves a chain as it is, and a single fighter ready.</summary>
    void ResolveFlick(CharCtrl2 cc)
    {
        swipeOn = false;
        bool isCombo = c_link.Count > 1;
        int cost = isCombo ? cc.GetSpecialMagicGaugeUseCountForCombo() : cc.GetSpecialMagicGaugeUseCount();
        bool isAffordable = cost >= 1 && Ctrl.GetSpGaugeCount(true) >= cost;
        if (isAffordable && cc.IsSpecialMagicUsable())
        {
            Emit(isCombo ? ActType.ComboSpecialFinish : ActType.Special, c_link);
            if (isCombo)
                m_linkPointClearWait = ComboLinkPointSeconds;
            else
                ClearLinkPoint(null);
            EndChain();
            return;
        }
        if (isCombo && cost == 0)
            return;
        VOXEMan.Play(FightSound.SpecialFailed, VOXEMan.PlayOpt.Top);
        if (isCombo || !isAffordable)
            BattleUI2.s_inst!.SpNotEnough(true, cost);
        else
            cc.PlayNoSpIconAnim();
        if (!isCombo)
            DropChain();
    }

    void ReleaseChain()
    {
        if (tapIgnore)
        {
            DropChain();
            return;
        }
        Emit(ActType.Attack, c_link);
        ClearLinkPoint(null);
        EndChain();
    }

    void EndChain()
    {
        _SetPause(false);
        tcc2sp = null;
        c_link.Clear();
        ClearLinkRoot(null);
    }

    static void Emit(ActType type, List<CharCtrl2> units) => Ctrl.SetTouchResult(new TouchInfo { type = type, lst = units.ConvertAll(cc => cc.posId) });

    /// <summary>A quick click begins and ends in one frame; a second finger ends the press.</summary>
    void ReadPointer()
    {
        if (OnlyTouch() is not { } touch)
        {
            EndTouch();
            return;
        }
        if (touch.Began)
        {
            EndTouch();
            StartTouch(touch.PressedAt);
        }
        // In a long frame a lifted pointer may already have reached the next fighter.
        touchLast = touch.IsDown ? touch.Point : touch.LiftedAt;
        if (!touch.IsDown)
            EndTouch();
    }

    /// <summary>The one pointer that is down or was just lifted; null for none or several.</summary>
    static Touch? OnlyTouch()
    {
        Touch? only = null;
        for (int i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            if (!touch.IsDown && !touch.Ended)
                continue;
            if (only != null)
                return null;
            only = touch;
        }
        return only;
    }

    void StartTouch(Vector2 point)
    {
        isTouch = true;
        touchOrg = point;
        swipeOn = false;
        tcc2sp = null;
        tcc2 = Pick(point) is { } cc && CanBeTouched(cc) ? cc : null;
        if (tcc2)
            ShowAt(touch_fx, linkPanel, tcc2);
    }

    void EndTouch()
    {
        if (!isTouch)
            return;
        if (tcc2 && tcc2.m_playerSide)
            AddToChain(tcc2);
        else if (tcc2 && c_link.Count == 0 && Pick(touchLast) == tcc2)
            Emit(ActType.Target, [tcc2]);
        isTouch = false;
        tcc2 = null;
    }

    void AddToChain(CharCtrl2 cc)
    {
        // The battle goes on under a held press.
        if (cc.IsDead() || !cc.IsActiveTimeFull)
            return;
        cc.Touch(true);
        atkDelayTC = attackDelayTime;
        tcc2sp = swipeIgnore ? null : cc;
        swipeChkFrame = FlickWindow;
        swipeOn = Vector2.Distance(touchOrg, touchLast) >= minDistance;

        int length = c_link.Count;
        if (length > 0)
        {
            VOXEMan.Play(FightSound.Link(length), VOXEMan.PlayOpt.Top);
            cc.PlayVoice("Link", length - 1);
            DispLinkPoint(cc, length, null);
            ClearLinkRoot(cc);
        }
        else
        {
            if (!swipeOn)
            {
                VOXEMan.Play(FightSound.Tap, VOXEMan.PlayOpt.Top);
                cc.PlayVoice("Attack", -1);
                DispLinkPoint(cc, 0, null);
            }
            ShowLinkRoots();
        }
        cc.StartTouchAction(touchActScale, touchActTime);
        c_link.Add(cc);
        _SetPause(true);
    }

    bool CanBeTouched(CharCtrl2 cc)
    {
        if (cc == tcc2 || c_link.Contains(cc) || cc.IsDead() || !cc.IsTouchOk() || cc.IsShielded() || Ctrl.IsStandbyActionContainRepeat())
            return false;
        return cc.m_playerSide ? !cc.IsTouched() && cc.IsActiveTimeFull && !cc.IsHelpless() && !cc.IsMonolith() : !CharCtrl2.IsStealth(cc);
    }
}
