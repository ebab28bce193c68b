/*
 * Shows battle effects on a field of ten fighters. Load brings the fighters first, then gathers
 * effects from two common sets and from the bundle of each magic. Next and Again put copies of up
 * to ten effects on the fighters and write their names in the note, while NextArea shows the area
 * effects one by one. The gathered effects serve as patterns; only their copies are played.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Plays the battle's common effects and those of all magics, ten at a time, each on a fighter of its own.</summary>
sealed class EffectStage : Stage
{
    const int Columns = 5, Rows = 2;

    [Required] public SceneObject Field = null!;
    [Required] public Label Note = null!;

    readonly List<SceneObject> effects = [], areas = [], units = [], playing = [];
    /// <summary>
    /// Begins one page before the start, so that the first Next lands on 0.
    /// </summary>
    int first = -Columns * Rows, areasShown;

    protected override void OnStarted() => StartTask(Load());

    [Message]
    void Next()
    {
        // Goes on by one page, or back to the start when none is left: with 23 effects it shows
        // those from 0, 10 and 20, then from 0 again.
        first = first + units.Count < effects.Count ? first + units.Count : 0;
        Again();
    }

    [Message]
    void Again()
    {
        playing.ForEach(effect => effect.Destroy());
        playing.Clear();
        // Zip ends with the shorter side, so the last page may leave some fighters without an
        // effect.
        foreach (var (effect, unit) in effects.Skip(first).Zip(units))
            playing.Add(effect.Copy(unit));
        Note.Text = string.Join('\n', playing.Chunk(Columns).Select(row => string.Join("　/　", row.Select(effect => effect.Name))));
    }

    [Message]
    void NextArea()
    {
        // The remainder leads back to the first area after the last.
        var area = areas[areasShown++ % areas.Count];
        area.Copy(Field).LocalPosition = new Vector3(-.5f, 0, 1.7f);
        Note.Text = area.Name;
    }

    IEnumerator Load()
    {
        // Five across at x from -3 to 3 in steps of 1.5, the first row at z 5 and the second at
        // -1, with the two models taking turns.
        for (int i = 0; i < Columns * Rows; i++)
            yield return Bring(i % 2 == 0 ? "SD_en_boushi01" : "SD_nagi01", new Vector3((i % Columns - 2) * 1.5f, 0, i < Columns ? 5 : -1));
        foreach (string set in new[] { "BtlParticleEffects", "BtlParticleEffects2" })
            yield return Open(set, top => effects.AddRange(top.Get<EffectSetForParticle>()!.effects!));
        // One row of the table is a setting, not a magic.
        foreach (string id in ParamWatcher.mst_magic_array.Where(magic => magic.type != "").Select(magic => magic.mst_magic_id))
            yield return Open((id.EndsWith("_n", StringComparison.Ordinal) ? "N_" : "S_") + id, top => Add(top.Get<MagicData>()!));
        Note.Text = $"{effects.Count}種";
        // Renamed only when all is loaded, so an object of this name means that the lists are
        // full.
        Note.Owner.Name = "Loaded";
    }

    void Add(MagicData magic)
    {
        effects.Add(magic.m_damageEffect!);
        // Not every magic has an area effect, while the plain one is taken for granted.
        if (magic.m_damageEffectL)
            areas.Add(magic.m_damageEffectL);
    }

    IEnumerator Bring(string id, Vector3 place)
    {
        var asked = new CModelHolder.SDModelInfo { sdmodel_id = id };
        yield return Ask(CModelHolder.Cmd.SDLoad, asked);
        // The two angles mirror each other, as 232 = 360 - 128, so both sides turn opposite ways.
        // The middle column, at x = 0, gets 128.
        var slot = new SceneObject("Slot", Field) { LocalPosition = place, LocalAngles = new Vector3(0, place.X > 0 ? 232 : 128, 0) };
        var unit = SceneFiles.Template("battle/unit")!.Copy(slot);
        asked.go!.SetParent(unit, keepPose: false);
        var model = asked.go.Get<SDModel>()!;
        model.Init(id, true, null, CharaInfo.Type.Human, null, 1);
        unit.Get<FighterLook>()!.Fit(model);
        units.Add(unit);
    }

    static IEnumerator Open(string name, Action<SceneObject> use)
    {
        var bundle = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
        yield return bundle;
        // The caller takes what it needs before the bundle is closed.
        use(bundle.Result!.Get<SceneObject>(name)!);
        bundle.Result.Close();
    }
}
