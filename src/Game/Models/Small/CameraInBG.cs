namespace GlassTide;

/// <summary>The cameras that a battle's background brings along.</summary>
public static class CameraInBG
{
    public static List<Camera>? Find() => SceneObject.FindByTag("BattleCamera")?.GetAllBelow<Camera>();

    public static void SetActive(bool flag) => Find()?.ForEach(camera => camera.Enabled = flag);
}
