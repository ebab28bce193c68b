using System.Globalization;

namespace GlassTide;

/// <summary>The face of a story model: shapes by number, a mouth that speaks, and expressions by name that lie over both.</summary>
public class FacialEvent : Component
{
    public const int NeutralShape = 1001;

    /// <summary>A shape with this added is the same face speaking; from <see cref="FirstOpen"/> on a shape speaks by itself.</summary>
    const int Speaking = 1000, FirstOpen = 2000;

    const float ExpressionFade = .15f;

    /// <summary>Plays the expressions.</summary>
    public ClipPlayer? anim;

    /// <summary>Shows the shapes.</summary>
    public Animator? meca;

    /// <summary>The shape asked for, and the number that the state machine was last given.</summary>
    [NotAuthored] public int shapeIDn, shapeIDn_cur;

    [NotAuthored] public bool isMouth;

    string shapeID = "";
    bool idReset;
    float mouthTime;

    [Message]
    public void Facial(string id)
    {
        if (anim)
            anim.Play(id, anim.Current == id ? 0 : ExpressionFade);
    }

    [Message]
    public void FacialShape(int id)
    {
        if (id != shapeIDn)
            FacialShapeCore(id);
    }

    /// <summary>False while the face is blending: the shape follows when that is over.</summary>
    public bool FacialShapeCore(int id)
    {
        if (!meca)
            return false;
        shapeIDn = id;
        if (meca.IsChanging)
            return false;
        shapeIDn_cur = Wanted;
        shapeID = shapeIDn_cur.ToString(CultureInfo.InvariantCulture);
        meca.Set("Shape", shapeIDn_cur);
        return idReset = true;
    }

    [Message]
    public void FacialMouth(float time)
    {
        if (shapeIDn < FirstOpen)
        {
            isMouth = true;
            mouthTime = time;
        }
    }

    [Message]
    public void FacialMouthStop() => mouthTime = 0;

    /// <summary>Silent and neutral, whatever the last scene left on it.</summary>
    public void Reset()
    {
        isMouth = false;
        if (anim)
            anim.Clear();
        if (meca)
            meca.Restart();
        FacialShapeCore(NeutralShape);
    }

    protected override void OnEnabled()
    {
        if (!meca)
            return;
        meca.Restart();
        if (shapeID != "")
            FacialShapeCore(shapeIDn);
    }

    protected override void OnUpdate()
    {
        if (!meca)
            return;
        if (isMouth && (mouthTime -= Clock.Delta) <= 0)
            isMouth = false;
        if (shapeIDn_cur != Wanted)
            FacialShapeCore(shapeIDn);
        if (idReset && Shows(meca))
        {
            meca.Set("Shape", 0);
            idReset = false;
        }
    }

    int Wanted => isMouth && shapeIDn < FirstOpen ? shapeIDn + Speaking : shapeIDn;

    bool Shows(Animator face)
    {
        for (int i = 0; i < face.Clips.Count; i++)
            if (face.Clips[i].Contains(shapeID))
                return true;
        return face.Current.Tag == shapeID;
    }
}
