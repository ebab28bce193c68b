namespace GlassTide;

/// <summary>An asset that names the effect over a status panel for each talk type, or for each service of a trainer.</summary>
public class CommuSel_FxSet : Component
{
    public fxdata[] dat = [];

    /// <summary>The entries by their type, after <see cref="Init"/>. Of two with the same type the later one counts.</summary>
    public readonly Dictionary<string, fxdata> dic = [];

    public void Init()
    {
        foreach (var entry in dat)
            dic[entry.commuType] = entry;
    }

#pragma warning disable CS8981 // scene files know it by this lower-case name
    [SceneRecord]
    public class fxdata
    {
        public string commuType = "";
        [Names("bundle")] public string assetName = "";

        /// <summary>A talk of this type takes no presents.</summary>
        public bool dontPresent;
    }
}
