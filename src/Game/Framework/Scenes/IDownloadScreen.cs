namespace GlassTide;

/// <summary>What the loader asks of a loading screen for long loads, which takes the place of the plain one once.</summary>
public interface IDownloadScreen
{
    /// <summary>Shows it; nothing while it is shown already.</summary>
    void PlayTween(int no);

    void StopTween(int no);
    bool IsExecTween();
    void UpdateProgress(int persent);
    void UpdateProgressF(float persent);
}
