namespace GlassTide;

// "end" closes every sequence of the page: it clears away what the page has shown, and a frame later the fight goes on.
public partial class ADVBattle
{
    /// <summary>Seconds of the player's count-up, unless the page says otherwise.</summary>
    const float PlayerExpTime = 1.5f;

    [Required] public ADVPlayerLvMeterB playerLvMeter = null!;

    public override bool CmdFunc_End()
    {
        DropCamera();
        foreach (var model in SeatCast().Where(model => model.Layer == MirroredLayer))
            BUtil.MoveToLayer(model, CModelHolder.StoryLayer);
        foreach (var props in CastModels().Select(model => model.Get<CADSetlist>()))
            if (props && props.curid != props.defaultid)
                props.Reset();
        CloseWindows();
        CASeqMan.DestSeq();
        if (spMagicMode)
        {
            spMagicMode = false;
            uiTex0.Enabled = true;
            capCam[0].Clear = ClearMode.Depth;
        }
        foreach (var background in specialBG)
            background.Active = false;
        ClearExAssets();
        CmdFunc_Del2DPAll();
        return WaitUntil(() => true, then: HandBack);
    }

    void RegisterEnd()
    {
        Keyword("end", CmdFunc_End);
        Keyword("dispPlayerExp", CmdFunc_DispPExp);
        Keyword("dispMissionAccomplish", CmdFunc_Dummy);
    }

    void HandBack()
    {
        DropCover();
        flip = false;
        Mirror(ldAsCam, false);
        Mirror(exBgCam, false);
        if (endAct == null)
            return;
        // Cleared before the call: the completion may send the next event at once.
        var result = jo_RetResult ?? new Json();
        jo_RetResult = null;
        inIntervalSkill = false;
        EndPhase(result);
    }

    void CloseWindows()
    {
        textWinTwCtrl?.Play(TweenGroup.Rest);
        textDispWin.Clear();
        guideWinTwCtrl?.Play(TweenGroup.Rest);
        guideWinIconTwCtrl?.Play(TweenGroup.Rest);
        CmdFunc_ClearGuide();
        skillLabel.Init();
    }

    bool CmdFunc_DispPExp()
    {
        playerLvMeter.Owner.Active = true;
        playerLvMeter.SetValue(btlresultdat);
        playerLvMeter.StartCounter(Args.Seconds() ?? PlayerExpTime);
        return WaitUntil(() => !playerLvMeter.IsExec(), then: Hide, cancelled: Hide);

        void Hide() => playerLvMeter.Owner.Active = false;
    }
}
