namespace GlassTide;

// What advertises: the banners, which take turns, and the gacha's fever, for as long as it lasts.
public partial class MyPageV2
{
    [Required] public HomeBanner banner = null!;

    /// <summary>Seconds that a banner stays.</summary>
    public float bannerInterval = 30;

    [Required] public Sprite sprGachaButton = null!;
    [Required] public TweenCtrl twcFever = null!;
    [Required] public SceneObject feverFx = null!;

    /// <summary>Those that are valid now, in the order of their turns.</summary>
    List<MstInformation> jaBanners = [];

    int curBannerIdx;
    float bannerTC;
    DateTime feverLimit;
    FeverStep feverStep;

    enum FeverStep { NoAct, Start, Disp, OutWait }

    /// <summary>The higher priority first, and of equal ones the newer. Priorities that differ by less than 1 keep their order.</summary>
    public static List<MstInformation> BannersOf(IEnumerable<MstInformation> rows, DateTime now)
    {
        var sorted = new List<MstInformation>();
        foreach (var row in rows)
        {
            if (row.type != "banner" || !ParamWatcher.IsOut(row, now))
                continue;
            // An insertion sort, because Precedes is not transitive: List.Sort needs that.
            int place = sorted.Count;
            while (place > 0 && Precedes(row, sorted[place - 1]))
                place--;
            sorted.Insert(place, row);
        }
        return sorted;

        static bool Precedes(MstInformation one, MstInformation other) =>
            one.priority == other.priority ? one.startdate > other.startdate : one.priority - other.priority >= 1;
    }

    [Message]
    public void CBBannerBtn()
    {
        if (IsIdle && jaBanners.Count > 0)
            CallFromInfoWebView(jaBanners[curBannerIdx].cmd);
    }

    void SetUpBanners()
    {
        jaBanners = BannersOf(ParamWatcher.mst_information_array, Clock.UtcNow);
        if (jaBanners.Count > 0)
            ShowBanner(0);
    }

    void StepBanner()
    {
        if (jaBanners.Count > 1 && (bannerTC += Clock.Delta) > bannerInterval)
            ShowBanner((curBannerIdx + 1) % jaBanners.Count);
    }

    void ShowBanner(int index)
    {
        curBannerIdx = index;
        bannerTC = 0;
        banner.Show(jaBanners[index].data, index, jaBanners.Count);
    }

    void SetUpFever(double milliseconds)
    {
        feverLimit = Clock.LocalNow.AddMilliseconds(milliseconds);
        twcFever.Owner.Active = milliseconds > 0;
    }

    void StartFever()
    {
        if (Clock.LocalNow < feverLimit)
            feverStep = FeverStep.Start;
    }

    void StepFever()
    {
        switch (feverStep)
        {
            case FeverStep.Start:
                sprGachaButton.Picture = "button_gacha2";
                feverFx.Active = true;
                feverStep = FeverStep.Disp;
                twcFever.Play(TweenGroup.In);
                break;
            case FeverStep.Disp when Clock.LocalNow > feverLimit:
                twcFever.Play(TweenGroup.Out);
                feverStep = FeverStep.OutWait;
                break;
            case FeverStep.OutWait when !twcFever.IsExec():
                sprGachaButton.Picture = "button_gacha";
                feverFx.Active = false;
                twcFever.Owner.Active = false;
                feverStep = FeverStep.NoAct;
                break;
        }
    }
}
