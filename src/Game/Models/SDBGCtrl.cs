using System.Numerics;

namespace GlassTide;

/// <summary>The moving background of a battle. It stands still while somebody's special is shown before it.</summary>
public class SDBGCtrl : Component
{
    public bool bStop;

    /// <summary>The players that were running when it froze.</summary>
    readonly List<ClipPlayer> saveParam = [];

    List<ClipPlayer> anims = [];
    bool bStop_w;
    float bgtc;

    protected override void OnStarted() => anims = Owner.GetAllBelow<ClipPlayer>();

    protected override void OnUpdate()
    {
        if (bStop != bStop_w)
            Freeze(bStop_w = bStop);
        if (bStop_w)
            return;
        bgtc += Clock.Delta;
        Material.Common.Set("_SDBGTime", new Vector4(bgtc / 20, bgtc, bgtc * 2, bgtc * 3));
    }

    void Freeze(bool stands)
    {
        if (stands)
            saveParam.AddRange(anims.Where(player => player.Enabled));
        saveParam.ForEach(player => player.Enabled = !stands);
        if (!stands)
            saveParam.Clear();
    }
}
