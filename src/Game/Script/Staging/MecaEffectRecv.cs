namespace GlassTide;

/// <summary>Plays effects at the moments that a model's animations name.</summary>
public sealed class MecaEffectRecv : Component
{
    [SceneRecord]
    public sealed class EffectData
    {
        public string id = "";
        public EffectInfo[] info = [];
    }

    [SceneRecord]
    public sealed class EffectInfo
    {
        /// <summary>Where it appears; without one, or if the model lacks it, on the model itself.</summary>
        public string? linker;
        public string effect = "";
        public bool noLink;
    }

    public EffectData[] dat = [];

    readonly Dictionary<string, EffectData> efDic = [];
    CharLinker? charLinker;

    [Message]
    public void meca_EffectOn(string str)
    {
        if (!charLinker || !efDic.TryGetValue(str, out var data))
            return;
        foreach (var info in data.info)
        {
            var linker = info.linker == null ? null : charLinker.GetLinker(info.linker);
            ADVCmds.EffectOn(linker ? linker : Owner, info.effect, info.noLink);
        }
    }

    protected override void OnStarted()
    {
        foreach (var data in dat)
            if (!efDic.TryAdd(data.id, data))
                Log.Error($"{this} lists the event \"{data.id}\" twice: put all its effects into the first");
        charLinker = Get<CharLinker>();
    }
}
