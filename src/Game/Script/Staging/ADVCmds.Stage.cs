using System.Numerics;

namespace GlassTide;

// The stage, its background and its cameras.
public partial class ADVCmds
{
    /// <summary>The stage's camera that is switched on.</summary>
    public static Camera? curCam;

    /// <summary>Reads "pos", "rot" (degrees) and "sc", three numbers each; what the page leaves out keeps its value.</summary>
    public static void GetTrans(Json jo, ref Vector3 pos, ref Quaternion rot, ref Vector3 sc)
    {
        pos = Triple("pos") ?? pos;
        rot = Triple("rot") is { } angles ? Angle.Turn(angles) : rot;
        sc = Triple("sc") ?? sc;

        Vector3? Triple(string key) =>
            jo.GetArray(key) is { Count: >= 3 } xyz ? new Vector3(JsonUtil.GetFloat(xyz[0]), JsonUtil.GetFloat(xyz[1]), JsonUtil.GetFloat(xyz[2])) : null;
    }

    static partial void ForgetStage() => curCam = null;
}
