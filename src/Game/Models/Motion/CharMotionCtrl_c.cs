using System.Globalization;

namespace GlassTide;

/// <summary>Gives a story model its poses and its blush. It sleeps until <see cref="CModelHolder"/> lends the model out.</summary>
public class CharMotionCtrl_c : Component
{
    /// <summary>A pose counts as begun only after so many frames: until then the state of the one before may still show.</summary>
    const int SettlingFrames = 3;

    /// <summary>What takes a colour off the face again.</summary>
    static readonly Dictionary<string, string> dicFCBack = new() { ["head_pink_on"] = "head_pink_off" };

    /// <summary>The pose last taken, and the one that waits for the end of a blend; 0 for none.</summary>
    [NotAuthored] public int poseNo, nextPoseNo;

    /// <summary>The gesture of <see cref="poseNo"/> has played through, or the model has no such pose.</summary>
    [NotAuthored] public bool isFinish = true;

    [NotAuthored] public string currentFCAnime = "";

    int fcnt;

    public Animator? animator => Get<Animator>();

    /// <summary>Now, or as soon as the running blend is over.</summary>
    [Message]
    public void SetPose(int num) => nextPoseNo = SetPoseCore(num) ? 0 : num;

    public bool SetPoseCore(int num)
    {
        if (animator is not { Controller: not null, IsChanging: false } body)
            return false;
        body.Set("pose", num);
        body.Trigger("trigger");
        isFinish = false;
        poseNo = num;
        fcnt = 0;
        return true;
    }

    /// <summary>Colours the face by that clip; the empty text takes the colour off.</summary>
    [Message]
    public void SetFCAnime(string? str)
    {
        if (Get<ClipPlayer>() is not { } colours)
            return;
        if (string.IsNullOrEmpty(str))
        {
            if (dicFCBack.TryGetValue(currentFCAnime, out string? back))
                colours.Play(back);
        }
        else if (str != currentFCAnime)
            colours.Play(str, holds: true); // or the next mood with a blush of its own would take this one along when it ends
        currentFCAnime = str ?? "";
    }

    public void Reset()
    {
        isFinish = true;
        poseNo = 0;
        nextPoseNo = 0;
        currentFCAnime = "";
        animator?.Restart();
        Get<ClipPlayer>()?.Play("head_pink_init");
    }

    protected override void OnCreated() => Enabled = false;

    protected override void OnEnabled()
    {
        if (poseNo != 0 && nextPoseNo == 0)
            SetPose(poseNo);
    }

    protected override void OnUpdate()
    {
        if (animator is not { Controller: not null } body)
            return;
        if (nextPoseNo != 0)
            SetPose(nextPoseNo);
        else if (!isFinish && ++fcnt >= SettlingFrames && !body.IsChanging)
            isFinish = IsOver(body);
    }

    bool IsOver(Animator body)
    {
        // The gesture carries the pose's number, its held end the next one.
        if (int.TryParse(body.Current.Tag, CultureInfo.InvariantCulture, out int tag) && tag - poseNo is 0 or 1)
            return body.Current.Time > 1;
        // Something else plays, so it never will. A change of controller forgets the number, and is nobody's mistake.
        if (poseNo != 0 && body.GetInt("pose") == poseNo)
            Log.WarnOnce($"{Owner.Name} has no pose {poseNo} in {body.Controller!.Name}: docs/figures.md lists the numbers");
        return true;
    }
}
