/*
 * Passes presses and field changes from the interface on to the model viewer in `pro`, one call
 * per message. It holds no state of its own and checks no input: the viewer's methods decide
 * whether a press counts, for example while a load is running.
 */
namespace GlassTide;

/// <summary>What the buttons and fields of the model viewer are bound to.</summary>
public sealed class CharAssetBundleButton : Component
{
    public CharAssetBundleLoaderPro? pro;

    /// <summary>
    /// A component's own truth test can differ from a null check, and `?.` makes only the latter.
    /// Turning a failed test into null here lets the handlers below do nothing.
    /// </summary>
    CharAssetBundleLoaderPro? Viewer => pro ? pro : null;

    [Message] public void OnUpdateClick() => Viewer?.UpdateData();
    [Message] public void OnNextClick() => Viewer?.OnNextData();
    [Message] public void OnPrevClick() => Viewer?.OnPrevData();
    [Message] public void OnPoseChanged() => Viewer?.OnPoseChanged();
    [Message] public void OnNextPoseClick() => Viewer?.OnNextPose();
    [Message] public void OnPrevPoseClick() => Viewer?.OnPrevPose();
    [Message] public void OnFaceChanged() => Viewer?.OnFaceChanged();
    [Message] public void OnNextFaceClick() => Viewer?.OnNextFace();
    [Message] public void OnPrevFaceClick() => Viewer?.OnPrevFace();
    [Message] public void OnPlayClick() => Viewer?.OnPlay();
    [Message] public void OnFemaleClick() => Viewer?.OnFemale();
    [Message] public void OnMaleClick() => Viewer?.OnMale();
    [Message] public void OnCutInNextClick() => Viewer?.OnCutInNext();
    [Message] public void OnCutInPrevClick() => Viewer?.OnCutInPrev();
    [Message] public void OnCutInClick() => Viewer?.OnCutInPlay();
    [Message] public void OnDisplayClick() => Viewer?.OnDisplay();
    [Message] public void OnPauseClick() => Viewer?.OnPause();
    [Message] public void OnFrameClick() => Viewer?.OnFrame();
}
