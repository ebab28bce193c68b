using System.Collections;

namespace GlassTide;

/// <summary>Gives the damage test its dummies and the effects of all magics, and names the current effect.</summary>
public sealed class DamageTestSetup : DebugSetup
{
    [Required] public DamageTestCtrl Test = null!;
    [Required] public Label Caption = null!;

    /// <summary>Cards, in the order of their side's slots. The first of a side is its dummy.</summary>
    [Required] public string[] Right = [], Left = [];

    protected override Component Tool => Test;

    protected override IEnumerator Fill()
    {
        yield return LoadFightSounds();
        foreach (var (card, slot) in Right.Zip(Test.m_posR!.Children))
            yield return LoadFighter(card, slot, model => Test.m_R ??= model.Owner);
        foreach (var (card, slot) in Left.Zip(Test.m_posL!.Children))
            yield return LoadFighter(card, slot, model => Test.m_L ??= model.Owner);

        List<DamageTestEffects.EffectParam> effects = [];
        // One row of the table is a setting, not a magic.
        var loads = ParamWatcher.mst_magic_array.Where(row => row.type != "").Select(row => StartTask(LoadEffect(row.mst_magic_id, effects))).ToList();
        foreach (var load in loads)
            yield return load;
        Test.m_effect!.m_effects = [.. effects.OrderBy(effect => effect.m_effect!.Name, StringComparer.Ordinal)];
    }

    protected override void OnLateUpdate()
    {
        if (Test.Current is { m_effect: { } effect })
            Caption.Text = $"{Test.m_playIndex + 1} / {Test.m_effect!.m_effects.Length}　{effect.Name}";
    }

    static IEnumerator LoadEffect(string magicId, List<DamageTestEffects.EffectParam> effects)
    {
        bool isNormal = magicId.EndsWith("_n", StringComparison.Ordinal);
        return Load<SceneObject>((isNormal ? "N_" : "S_") + magicId, template =>
        {
            var magic = template.Get<MagicData>()!;
            effects.Add(new()
            {
                m_effect = magic.m_damageEffect, m_effectL = magic.m_damageEffectL,
                m_damageFrame = MagicInfo.Find(magicId)!.m_damageFrame[0],
            });
        });
    }
}
