namespace GlassTide;

// The pass over the timelines, and what their commands ask of the sequence.
public partial class CASequence
{
    /// <summary>What is seen besides the actor: everybody, the place alone, or nothing but the cut-in's own things.</summary>
    public enum spFieldID { normal, nobody, black }

    /// <summary>Layers 0, 8, 10 to 13 and 16; 0 and 16; 0 and 17.</summary>
    const int NormalMask = 0x13D01, NobodyMask = 0x10001, BlackMask = 0x20001;

    const float s_nearClipLimit = .01f;

    /// <summary>If none is named: all that lie below it.</summary>
    public List<CASTimeLine> tls = [];

    public spFieldID spfid { get; private set; }

    /// <summary>The camera that <see cref="seqCam"/> follows.</summary>
    public Camera? activeCam { get; private set; }

    /// <summary>Runs all that is due, in the order of its frames; in the same frame the earlier timeline comes first.</summary>
    public void ExecTimeLine()
    {
        while (true)
        {
            int fc = (int)(time * Rate) + 1;
            CASTimeLine? first = null;
            foreach (var line in tls)
                if (line.Get() is { } next && next.frame < fc)
                {
                    first = line;
                    fc = next.frame;
                }
            if (first is null)
                return;
            first.ExecCmd();
        }
    }

    /// <summary>From frame <paramref name="cfc"/> to <paramref name="jfc"/>. The rest of this pass is as late as the jump was.</summary>
    public void CmdJumpFrame(int jfc, int cfc)
    {
        // It would come again in the same pass, for ever.
        if (jfc == cfc)
            return;
        startTime = Clock.Now - (double)jfc / Rate;
        time += (float)(jfc - cfc) / Rate;
        tls.ForEach(line => line.JumpFrame(jfc));
    }

    /// <summary>Null leaves the screen to the other cameras.</summary>
    public void CmdSetCam(Camera? cam)
    {
        activeCam = cam;
        seqCam?.Enabled = cam;
        FollowCamera();
    }

    public void CmdGoToSPField(spFieldID id)
    {
        if (id == spfid)
            return;
        spfid = id;
        SetCullingMask();
    }

    public void CmdBackToSPField() => CmdGoToSPField(spFieldID.normal);

    public void SetCullingMask()
    {
        if (activeCam && seqCam)
            seqCam.Mask = spfid == spFieldID.normal ? NormalMask : (spfid == spFieldID.nobody ? NobodyMask : BlackMask) | 1 << Owner.Layer;
    }

    /// <summary>The copy belongs to the UI root and has to clear itself away: see <see cref="CutInCaption"/>.</summary>
    public void CmdDispTelop(SceneObject? telop)
    {
        if (current && uiAnchor && telop)
            telop.Copy(uiAnchor.Owner);
    }

    void FollowCamera()
    {
        if (seqCam is not { Enabled: true } || !activeCam)
            return;
        activeCam.Get<CutInShot>()?.Move(this);
        seqCam.Owner.Position = activeCam.Owner.Position;
        seqCam.Owner.Rotation = activeCam.Owner.Rotation;
        seqCam.FieldOfView = activeCam.FieldOfView;
        seqCam.Near = MathF.Max(activeCam.Near, s_nearClipLimit);
        seqCam.Far = activeCam.Far;
    }
}
