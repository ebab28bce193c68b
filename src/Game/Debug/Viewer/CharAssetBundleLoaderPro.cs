/*
 * Shows one character model and one cut-in at a time, each taken from a sorted list of bundle
 * files. `UpdateData` fills both lists and starts `LoadModel` and `LoadCutIn`, and the arrows go
 * through `Step` to the same two coroutines. Both end in `Replace`, which destroys the old copy,
 * loads the file and hands the new copy back. `SetSex` then ties animators, pose and face to the
 * new model. `PlayCutIn` swaps the interface, runs the sequence on the model and restores
 * everything after it. Pausing works through the global `Clock.Scale`.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>
/// The model viewer: it steps through the story models and cut-ins whose bundles lie in Data/Character and Data/Magic of the player's
/// folder. A bundle's asset is named like its file.
/// </summary>
public sealed class CharAssetBundleLoaderPro : Component
{
    public const string Scene = "ModelViewer";
    public const string CharacterPath = "Character/", MagicPath = "Magic/";

    const string PauseCaption = "一時停止", ResumeCaption = "再生";
    const float HoldSeconds = 1, FrameStepSeconds = 0.01f;

    [Required] public CharAssetBundleMousePro mouse = null!;
    [Required] public Label ModelFileName = null!, CutInFileName = null!;
    [Required] public TextInput inputMotion = null!, inputFace = null!;

    /// <summary>The main interface, the button that hides it, and what is shown in place of both during a cut-in.</summary>
    [Required] public SceneObject canvas = null!, display = null!, cutin = null!;

    public AnimatorController? FemaleCtrl, MaleCtrl, FemaleFaceCtrl, MaleFaceCtrl;

    /// <summary>
    /// The pointers below index these lists and stay within them through `Step`. With an empty list
    /// the pointer is 0 and must not be used, so the loaders test the count first.
    /// </summary>
    readonly List<string> ch_fileList = [], cas_fileList = [];
    int modelPointer, cutinPointer, runningLoads;

    /// <summary>A cut-in plays; the main interface is hidden; time stands still.</summary>
    bool isPlayed, isDisplayed, isPaused;

    /// <summary>The female animation sets are in use.</summary>
    bool isSexed = true;

    SceneObject? m_assetBundleGO, m_assetBundleCutIn;
    CharMotionCtrl_c? m_motion;
    FacialEvent? m_facial;
    Label m_pause = null!;

    public static string DataPath => NetworkConfig.PersistentPath + "/Data/";

    /// <summary>A load is running.</summary>
    public bool isLoaded => runningLoads > 0;

    /// <summary>Reads both folders anew, and loads the first of each.</summary>
    public void UpdateData()
    {
        if (isLoaded)
            return;
        mouse.Reset();
        // The new lists may be shorter than the old ones, so an old index could lie past their
        // end.
        modelPointer = cutinPointer = 0;
        ListBundles(CharacterPath, ch_fileList);
        ListBundles(MagicPath, cas_fileList);
        StartTask(LoadModel());
        StartTask(LoadCutIn());
    }

    public void OnUpdateData() => UpdateData();
    public void OnNextData() => Step(ref modelPointer, 1, ch_fileList, LoadModel);
    public void OnPrevData() => Step(ref modelPointer, -1, ch_fileList, LoadModel);
    public void OnCutInNext() => Step(ref cutinPointer, 1, cas_fileList, LoadCutIn);
    public void OnCutInPrev() => Step(ref cutinPointer, -1, cas_fileList, LoadCutIn);
    public void OnNextPose() => Count(inputMotion, 1, OnPoseChanged);
    public void OnPrevPose() => Count(inputMotion, -1, OnPoseChanged);
    public void OnNextFace() => Count(inputFace, 1, OnFaceChanged);
    public void OnPrevFace() => Count(inputFace, -1, OnFaceChanged);
    public void OnPlay() => OnPoseChanged();
    public void OnFemale() => SetSex(female: true);
    public void OnMale() => SetSex(female: false);

    public void OnPoseChanged()
    {
        // Text that is no number leaves the pose as it is. The number is only handed over as the
        // next pose; the motion component does the change.
        if (m_motion && NumberIn(inputMotion) is { } pose)
            m_motion.nextPoseNo = pose;
    }

    public void OnFaceChanged()
    {
        if (m_facial && m_facial.meca && NumberIn(inputFace) is { } shape)
            m_facial.meca.Set("Shape", shape);
    }

    public void OnCutInPlay()
    {
        // Needs both a model to act and a cut-in that carries a sequence. `isPlayed` keeps a
        // second run from starting before the first has cleaned up.
        if (!isPlayed && m_assetBundleGO && m_assetBundleCutIn && m_assetBundleCutIn.Get<MagicData>()?.seq is { } seq)
            StartTask(PlayCutIn(seq, m_assetBundleGO));
    }

    public void OnPause() => SetPaused(!isPaused);

    public void OnFrame()
    {
        if (isPaused)
            StartTask(RunOneFrame());
    }

    public void OnDisplay()
    {
        isDisplayed = !isDisplayed;
        canvas.Active = !isDisplayed;
    }

    /// <summary>Forgets the files; the component stays.</summary>
    public new void Destroy()
    {
        // With empty lists `Step` returns at once, so the arrows load nothing until `UpdateData`
        // reads the folders again.
        ch_fileList.Clear();
        cas_fileList.Clear();
    }

    protected override void OnStarted()
    {
        VOXEMan.InitializePlugin();
        // The caption must be found before `SetPaused` first writes to it. The search includes
        // inactive objects because the cut-in interface is hidden outside a cut-in.
        m_pause = cutin.Child("Pause")!.GetBelow<Label>(inactiveToo: true)!;
        cutin.Active = false;
        UpdateData();
    }

    /// <summary>The next scene must not find the clock stopped.</summary>
    protected override void OnDestroyed() => Clock.Scale = 1;

    static void ListBundles(string folder, List<string> files)
    {
        // A missing folder leaves the list empty, which is no error. The file system promises no
        // order, so the names are sorted to keep the arrows' sequence the same on each reading.
        files.Clear();
        if (Directory.Exists(DataPath + folder))
            files.AddRange(Directory.EnumerateFiles(DataPath + folder)
                .Where(file => file.EndsWith(Bundle.Ending, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal));
    }

    static int? NumberIn(TextInput field) => int.TryParse(field.Text, CultureInfo.InvariantCulture, out int number) ? number : null;

    static void Count(TextInput field, int step, Action changed)
    {
        if (NumberIn(field) is not { } number)
            return;
        // No range is kept: from "0" a step of -1 writes "-1" and passes that on.
        field.Text = (number + step).ToString(CultureInfo.InvariantCulture);
        changed();
    }

    void Step(ref int pointer, int step, List<string> files, Func<IEnumerator> load)
    {
        // One counter serves both kinds of load, so while a model loads the cut-in arrows are
        // refused too, and the other way round.
        if (isLoaded || files.Count == 0)
            return;
        // Adding the count keeps the sum from going negative, so the list wraps at both ends. With
        // 3 files, a step of -1 from 0 gives (0 - 1 + 3) % 3 = 2, and 1 from 2 gives 6 % 3 = 0.
        pointer = (pointer + step + files.Count) % files.Count;
        StartTask(load());
    }

    IEnumerator LoadModel()
    {
        if (ch_fileList.Count == 0)
            yield break;
        // An iterator cannot take a `ref` parameter, so the new copy comes back through a callback
        // that sets the field.
        yield return Replace(m_assetBundleGO, ch_fileList[modelPointer], ModelFileName, copy => m_assetBundleGO = copy);
        SetSex(isSexed);
    }

    IEnumerator LoadCutIn()
    {
        if (cas_fileList.Count > 0)
            yield return Replace(m_assetBundleCutIn, cas_fileList[cutinPointer], CutInFileName, copy => m_assetBundleCutIn = copy);
    }

    IEnumerator Replace(SceneObject? current, string file, Label caption, Action<SceneObject> keep)
    {
        runningLoads++;
        if (current)
            current.DestroyNow();
        // The asset is looked up by this name, so the ending must go. Case is ignored here as in
        // `ListBundles`; otherwise a file listed with an ending in capitals would keep it.
        string name = Path.GetFileName(file).Replace(Bundle.Ending, "", StringComparison.OrdinalIgnoreCase);
        caption.Text = name;
        var loader = new AssetBundleLoaderPro();
        yield return loader.LoadBundle<SceneObject>(FileAddress.Of(file), 0, name);
        // Counted down before the result is tested, so that a file without a usable asset does not
        // block the arrows for good.
        runningLoads--;
        if (loader.Obj is not SceneObject asset)
            yield break;
        var copy = asset.Copy();
        copy.Name = name;
        copy.LocalPosition = Vector3.Zero;
        keep(copy);
    }

    /// <summary>Chooses the animation sets. They start at rest, so pose and face are set again.</summary>
    void SetSex(bool female)
    {
        // Kept even when no model is there: `LoadModel` passes it in again for the next one.
        isSexed = female;
        if (!m_assetBundleGO)
            return;
        m_assetBundleGO.Get<Animator>()?.Controller = female ? FemaleCtrl : MaleCtrl;
        // Motion and face belong to the current copy, so they are looked up anew after each load;
        // the old ones went with the model that was replaced.
        m_motion = m_assetBundleGO.Get<CharMotionCtrl_c>();
        m_motion?.Enabled = true;
        m_facial = m_assetBundleGO.Get<FacialEvent>();
        m_facial?.meca?.Controller = female ? FemaleFaceCtrl : MaleFaceCtrl;
        OnPoseChanged();
        OnFaceChanged();
    }

    IEnumerator PlayCutIn(CASequence seq, SceneObject actor)
    {
        isPlayed = true;
        ShowCutInInterface(true);
        CASequence.EntryEffect(seq, false);
        CASequence.RegisterZMB(seq, false);
        CASeqMan.StartAction2(seq, actor, false, false);
        // The sequence is run elsewhere; this only polls until it has ended. The end is then held
        // for `HoldSeconds` before the sequence is taken down.
        while (CASeqMan.IsExec())
            yield return null;
        yield return Wait.Seconds(HoldSeconds);
        CASeqMan.DestSeq();
        CASeqMan.ResetEye();
        while (!CASeqMan.IsResetEye())
            yield return null;
        CASequence.UnregisterZMB(seq);
        ShowCutInInterface(false);
        // The pause caption lies in the interface that has just been hidden, so a pause must not
        // outlast the cut-in.
        SetPaused(false);
        yield return null;
        OnPoseChanged();
        OnFaceChanged();
        // Cleared last, so no new cut-in can start before pose and face are back.
        isPlayed = false;
    }

    void ShowCutInInterface(bool show)
    {
        canvas.Active = !show;
        display.Active = !show;
        cutin.Active = show;
    }

    void SetPaused(bool paused)
    {
        isPaused = paused;
        Clock.Scale = paused ? 0 : 1;
        // The caption names what the next press does, not the present state.
        m_pause.Text = paused ? ResumeCaption : PauseCaption;
    }

    IEnumerator RunOneFrame()
    {
        // Sets the clock directly rather than through `SetPaused`, so `isPaused` and the caption
        // still say paused while time runs briefly.
        Clock.Scale = 1;
        yield return Wait.Seconds(FrameStepSeconds);
        // The cut-in may have ended in that frame, and the pause with it.
        if (isPaused)
            Clock.Scale = 0;
    }
}
