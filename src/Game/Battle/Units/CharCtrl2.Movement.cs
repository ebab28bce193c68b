using System.Collections;
using System.Numerics;
using MoveType = GlassTide.BattleInfo2.MoveInOutType;

namespace GlassTide;

// The unit stands under its anchor at the sum of m_position, m_offsetPos and m_actionPos. Forward is the anchor's z.
public partial class CharCtrl2
{
    public const float WAVE_MOVE_DIS = 16;

    const float RunSpeed = WAVE_MOVE_DIS * 1.15f, ExitDistance = WAVE_MOVE_DIS + 10;
    const float LevitateHeight = 48, SwoopRadius = 12, TakeOffClimb = 8;

    /// <summary>Degrees a second along the sine of each move.</summary>
    const float CurveSpeed = 90, HopSpeed = 155, StepSpeed = 720;

    /// <summary>Degrees between the way that a fighter runs, along the floor, and the way that it faces when it stands; and a second.</summary>
    const float TurnToViewer = 36, TurnSpeed = 240;

    const float HopEnd = 120, HopPause = 0.5f, LongestStartDelay = 0.7f;

    /// <summary>Frames that a model stays hidden, so that nobody sees it before its entrance has taken hold.</summary>
    const int HiddenFrames = 2, HiddenFramesAtDeckChange = 12;

    const float WarpShrink = 0.2f, NoStep = -1;

    /// <summary>Values of <see cref="m_movePhase"/>. Only a flight leaves in three phases.</summary>
    const int Idle = 0, Entering = 1, Leaving = -1, PausingAfterHop = -2, FlyingOff = -3;

    static readonly Vector3 OutOfView = new(0, -1000, 0);

    public Vector3 m_position, m_offsetPos;

    /// <summary>The first entrance has ended.</summary>
    public bool m_moveIn;

    public MoveType m_moveType;
    public int m_movePhase;

    Vector3 m_actionPos, m_actionPosStart, m_actionPosEnd;
    float m_actionMoveSin = NoStep;
    EventFunc? m_offsetMoveEndFunc, m_actionMoveEndFunc;

    /// <summary>The angle of the curve; during the pause after a hop, the seconds left.</summary>
    float m_moveSinDeg;

    float m_turn = TurnToViewer;
    float m_moveWait;
    int m_moveDispDelay;
    AwaitedState m_warpNameHash;
    bool m_isMultiDeckWaveDelay;
    SceneObject? m_SDCH_move;
    Vector3 m_SDCH_old = Vector3.One;

    public bool IsMoveTypeWarp => SideMoveType == MoveType.Warp || GetCharaType() is CharaInfo.Type.NoMove or CharaInfo.Type.Monolith;

    MoveType SideMoveType => Quest.GetEventMoveInOutType(m_playerSide);

    public bool IsMoveTypeFly() => SideMoveType == MoveType.Fly;

    public bool IsMoveTypeLevitate() => SideMoveType == MoveType.Levitate;

    public void SetPosition(SceneObject? trans)
    {
        Owner.SetParent(trans, keepPose: false);
        reposition();
    }

    /// <summary>Puts the unit on its anchor, facing its opponents, and ends all steps.</summary>
    public void reposition()
    {
        m_position = Vector3.Zero;
        Owner.LocalPosition = m_position;
        Owner.LocalRotation = Quaternion.Identity;
        FaceOpponents();
        m_actionPos = Vector3.Zero;
        m_actionPosStart = Vector3.Zero;
        m_actionPosEnd = Vector3.Zero;
        m_offsetPos = Vector3.Zero;
        m_actionMoveSin = NoStep;
    }

    /// <summary>Moves the unit out of view and hides its overlay.</summary>
    public void FrameOut()
    {
        m_position = OutOfView;
        Owner.Position = m_position;
        if (Owner.ActiveInScene)
            StartTask(_DispDelayCor(1, false));
        if (m_ui)
            m_ui.Owner.Active = false;
    }

    /// <summary>Begins the entrance at the start of a wave.</summary>
    public void WaveMoveIn()
    {
        m_turn = 0;
        reposition();
        m_offsetPos.Z = -WAVE_MOVE_DIS;
        // At once: a frame at its place would be seen.
        Owner.LocalPosition = m_offsetPos;
        if (IsMoveTypeWarp)
        {
            // The way is walked unseen, so that the warp comes when the others arrive.
            Disp(false);
            ShowCaptainMark(false);
        }
        else if (IsMoveTypeFly() || IsMoveTypeLevitate())
        {
            BeginCurve(Entering, 0);
            m_moveDispDelay = HiddenFrames;
            Disp(false);
            if (IsMoveTypeLevitate())
                m_offsetPos.Z = 0;
        }
        else
        {
            m_moveType = MoveType.None;
            Disp(true);
            Trigger(Motion.Run);
        }
        m_offsetMoveEndFunc = WaveMoveInEndCB;
        b_attack = false;
    }

    public void WaveMoveInEndCB()
    {
        m_moveIn = true;
        if (IsMoveTypeWarp)
        {
            WarpOut(false);
            return;
        }
        Trigger(Motion.Run);
        StartTask(StopRunning());
    }

    /// <summary>Begins the exit towards the next wave.</summary>
    public void WaveMoveOut()
    {
        if (IsMoveTypeWarp)
        {
            WarpIn();
            ShowCaptainMark(false);
        }
        else if (IsMoveTypeFly() || IsMoveTypeLevitate())
        {
            BeginCurve(Leaving, IsMoveTypeFly() ? 0 : 90);
            BattleCtrl2.ShowEffect(FightEffect.TakeOff, Owner, true);
        }
        else
        {
            Trigger(Motion.Run);
            BeginExit(WaveMoveOutEndCB);
        }
        b_attack = false;
    }

    public void WaveMoveOutEndCB() => Trigger(Motion.Standby);

    /// <summary>Appears by warp.</summary>
    public void WarpOut(bool isMultiDeck)
    {
        BeginWarp(Entering, Motion.WarpOut);
        m_isMultiDeckWaveDelay = isMultiDeck;
        m_moveDispDelay = isMultiDeck && m_SDCH_move ? HiddenFramesAtDeckChange : HiddenFrames;
        if (isMultiDeck)
            m_SDCH_old = m_SDCH_move ? m_SDCH_move.LocalScale : Vector3.One;
    }

    /// <summary>Disappears by warp.</summary>
    public void WarpIn() => BeginWarp(Leaving, Motion.WarpIn);

    public void MoveForward() => BeginStep(Vector3.Zero, Vector3.UnitZ, Motion.Walk, MoveForwardEndCB);

    public void MoveBackward() => BeginStep(m_actionPosEnd, Vector3.Zero, Motion.Standby, MoveBackwardEndCB);

    public void MoveForwardEndCB() => Trigger(Motion.Standby);

    public void MoveBackwardEndCB() => Trigger(Motion.Standby);

    void BeginCurve(int phase, float degrees)
    {
        m_moveType = SideMoveType;
        m_movePhase = phase;
        m_moveSinDeg = degrees;
        m_moveWait = Chance.Range(0, LongestStartDelay);
    }

    void BeginExit(EventFunc arrived)
    {
        m_position.Z = ExitDistance;
        m_offsetPos.Z = -ExitDistance;
        m_offsetMoveEndFunc = arrived;
    }

    void BeginWarp(int phase, string motion)
    {
        m_moveType = MoveType.Warp;
        m_movePhase = phase;
        m_warpNameHash = new AwaitedState(motion);
        Trigger(motion);
    }

    void BeginStep(Vector3 from, Vector3 to, string motion, EventFunc arrived)
    {
        m_actionPosStart = from;
        m_actionPosEnd = to;
        m_actionPos = from;
        m_actionMoveSin = 0;
        Trigger(motion);
        b_attack = false;
        m_actionMoveEndFunc = arrived;
    }

    void EndMove()
    {
        m_moveType = MoveType.None;
        m_movePhase = Idle;
    }

    /// <summary>Who runs looks ahead; who stands turns a little to the viewer.</summary>
    void UpdateTurn()
    {
        float wanted = m_offsetPos.Z == 0 ? TurnToViewer : 0;
        if (m_turn == wanted)
            return;
        float step = TurnSpeed * Clock.Delta;
        m_turn += Math.Clamp(wanted - m_turn, -step, step);
        FaceOpponents();
    }

    void UpdateMovement()
    {
        bool moves = m_offsetPos != Vector3.Zero || m_actionMoveSin >= 0;
        UpdateOffset();
        UpdateStep();
        if (m_moveType is MoveType.Levitate or MoveType.Fly)
            UpdateCurve();
        if (moves)
            Owner.LocalPosition = m_position + m_actionPos + m_offsetPos;
        if (m_moveType == MoveType.Warp)
            UpdateWarp();
    }

    void UpdateOffset()
    {
        if (m_offsetPos.Z == 0)
            return;
        float left = MathF.Max(MathF.Abs(m_offsetPos.Z) - RunSpeed * Clock.Delta, 0);
        m_offsetPos.Z = MathF.CopySign(left, m_offsetPos.Z);
        if (left == 0)
            RunOnce(ref m_offsetMoveEndFunc);
    }

    void UpdateStep()
    {
        if (m_actionMoveSin < 0)
            return;
        bool arrived = m_actionMoveSin >= 90;
        m_actionMoveSin = arrived ? NoStep : m_actionMoveSin + StepSpeed * Clock.Delta;
        m_actionPos.Z = m_actionPosStart.Z + Sin(arrived ? 90 : m_actionMoveSin) * (m_actionPosEnd.Z - m_actionPosStart.Z);
        if (arrived)
            RunOnce(ref m_actionMoveEndFunc);
    }

    void UpdateCurve()
    {
        switch (m_movePhase)
        {
            case Entering:
                CountDownToShow();
                Descend();
                break;
            case Leaving when m_moveType == MoveType.Levitate:
                Rise();
                break;
            case Leaving:
                Hop();
                break;
            case PausingAfterHop:
                m_moveSinDeg -= Clock.Delta;
                if (m_moveSinDeg > 0)
                    break;
                BeginExit(EndMove);
                m_movePhase = FlyingOff;
                break;
            case FlyingOff:
                m_offsetPos.Y += TakeOffClimb * Clock.Delta;
                break;
        }
    }

    void Descend()
    {
        AdvanceCurve(CurveSpeed);
        if (m_moveSinDeg >= 90)
        {
            m_offsetPos = Vector3.Zero;
            EndMove();
            ShowEffect(FightEffect.Landing);
            RunOnce(ref m_offsetMoveEndFunc);
        }
        else if (m_moveType == MoveType.Levitate)
            m_offsetPos.Y = LevitateHeight * (1 - Sin(m_moveSinDeg));
        else
        {
            float distance = SwoopRadius * Sin(m_moveSinDeg + 90);
            m_offsetPos.Y = distance;
            m_offsetPos.Z = -distance;
        }
    }

    void Rise()
    {
        AdvanceCurve(-CurveSpeed);
        m_moveSinDeg = MathF.Max(m_moveSinDeg, 0);
        m_offsetPos.Y = LevitateHeight * (1 - Sin(m_moveSinDeg));
        if (m_moveSinDeg > 0)
            return;
        EndMove();
        RunOnce(ref m_offsetMoveEndFunc);
    }

    void Hop()
    {
        AdvanceCurve(HopSpeed);
        m_offsetPos.Y = Sin(MathF.Min(m_moveSinDeg, HopEnd));
        if (m_moveSinDeg < HopEnd)
            return;
        m_moveSinDeg = HopPause;
        m_movePhase = PausingAfterHop;
    }

    /// <summary>Each unit first waits its own random time, so that a team does not move as one block.</summary>
    void AdvanceCurve(float degreesPerSecond)
    {
        if (m_moveWait > 0)
            m_moveWait -= Clock.Delta;
        else
            m_moveSinDeg += degreesPerSecond * Clock.Delta;
    }

    void UpdateWarp()
    {
        if (m_movePhase > 0)
        {
            CountDownToShow();
            // At a deck change the model waits until the warp has shrunk it.
            if (m_moveDispDelay > 0 && m_isMultiDeckWaveDelay && m_SDCH_move && m_SDCH_old.Z - m_SDCH_move.LocalScale.Z >= WarpShrink)
                m_moveDispDelay = 0;
        }
        if (m_movePhase == Idle || !HasPlayed(m_warpNameHash))
            return;
        if (m_movePhase > 0)
            Trigger(Motion.Standby);
        else
            FrameOut();
        EndMove();
    }

    void CountDownToShow()
    {
        if (m_moveDispDelay == 0)
        {
            Disp(true);
            m_isMultiDeckWaveDelay = false;
        }
        if (m_moveDispDelay >= 0)
            m_moveDispDelay--;
    }

    IEnumerator StopRunning()
    {
        yield return null;
        Trigger(Motion.Standby);
    }

    IEnumerator _DispDelayCor(int delay, bool on)
    {
        for (int frame = 0; frame < delay; frame++)
            yield return null;
        Disp(on);
    }

    /// <summary>Clears the callback before it runs, so that it may set the next one.</summary>
    static void RunOnce(ref EventFunc? callback)
    {
        var taken = callback;
        callback = null;
        taken?.Invoke();
    }

    static float Sin(float degrees) => MathF.Sin(float.DegreesToRadians(degrees));
}
