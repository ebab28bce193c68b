using System.Numerics;

namespace GlassTide;

/// <summary>
/// What the floor shows of the fighters: each one's mirror image, and a ring in the colour of its element. Its object stands on the
/// floor and has to be mirrored: scale 1,-1,1.
/// </summary>
[UpdateOrder(2000)] // after the figures are posed
public sealed class FighterReflections : Drawable
{
    const int RingCorners = 20;

    /// <summary>A ring's radius for a fighter one metre tall; and the height above the floor at which it has faded away.</summary>
    const float RingRadius = .31f, RingReach = 1.5f;

    readonly Dictionary<SceneObject, (MeshRenderer Shown, MeshRenderer Twin)[]> twinsByModel = [];

    public Colour Tint = Colour.White.WithAlpha(.45f);

    /// <summary>Metres below the floor at which a mirror image has faded away: those of the back row end before the front row begins.</summary>
    public float FadeDepth = .8f;

    /// <summary>In the order of <see cref="PersonalityInfo.Element"/>.</summary>
    [Required] public List<Colour> ElementColours = [];

    // Drawn right after the floor of the Battlefield.
    public FighterReflections() => Depth = -999;

    public override DrawStage Stage => DrawStage.Solid;

    public override void Draw(DrawList list)
    {
        if (!BattleCtrl2.s_inst)
            return;
        FadeWithDepth(list.Camera);
        var brush = new GlassBrush(list);
        foreach (var unit in BattleCtrl2.s_inst.m_player)
            DrawRing(brush, unit);
        foreach (var unit in BattleCtrl2.s_inst.m_enemy)
            DrawRing(brush, unit);
    }

    protected override void OnLateUpdate()
    {
        if (!BattleCtrl2.s_inst)
            return;
        Adopt(BattleCtrl2.s_inst.m_playerGO);
        Adopt(BattleCtrl2.s_inst.m_enemyGO);
        foreach (var (model, pairs) in twinsByModel)
        {
            // A model that is switched off has gone back to its pool.
            bool hasLeft = !model || !model.ActiveInScene;
            foreach (var (shown, twin) in pairs)
            {
                if (hasLeft)
                    twin.Owner.Destroy();
                else
                    Follow(shown, twin);
            }
            if (hasLeft)
                twinsByModel.Remove(model);
        }
    }

    void Adopt(BattleCtrl2.CharacterGO[] side)
    {
        foreach (var set in side)
            if (set.m_model is { ActiveInScene: true } model && !twinsByModel.ContainsKey(model))
                twinsByModel[model] = TwinsOf(model);
    }

    (MeshRenderer, MeshRenderer)[] TwinsOf(SceneObject model) =>
        [.. model.GetAllBelow<MeshRenderer>(inactiveToo: true).Select(shown => (shown, TwinOf(shown)))];

    MeshRenderer TwinOf(MeshRenderer shown)
    {
        var twin = MirrorImage.Twin(shown, Owner, Tint);
        twin.IsReflection = true;
        twin.Depth = Depth + 1;
        return twin;
    }

    void Follow(MeshRenderer shown, MeshRenderer twin)
    {
        twin.Enabled = shown && shown.IsRunning && shown.Owner.Position.Y > Owner.Position.Y - RingReach;
        if (!twin.Enabled)
            return;
        twin.Bones = shown.Bones;
        twin.Owner.LocalPosition = shown.Owner.Position - Owner.Position;
        twin.Owner.LocalRotation = shown.Owner.Rotation;
        twin.Owner.LocalScale = shown.Owner.WorldScale;
    }

    void FadeWithDepth(Camera camera)
    {
        var view = camera.View;
        var down = Vector3.TransformNormal(-Vector3.UnitY, view) / FadeDepth;
        var plane = new Vector4(down, -Vector3.Dot(down, Vector3.Transform(Owner.Position, view)));
        foreach (var pairs in twinsByModel.Values)
            foreach (var (_, twin) in pairs)
                foreach (var part in twin.Parts)
                    part.Material.Set("fadePlane", plane);
    }

    void DrawRing(GlassBrush brush, CharCtrl2 unit)
    {
        if (!unit || unit.m_down || unit.escaped || !unit.m_model || unit.m_model.m_top is not { ActiveInScene: true })
            return;
        var place = unit.Owner.Position;
        float nearness = 1 - MathF.Abs(place.Y - Owner.Position.Y) / RingReach;
        if (nearness <= 0)
            return;
        var colour = ElementColours[Math.Clamp((int)unit.element, 0, ElementColours.Count - 1)];
        var middle = place with { Y = Owner.Position.Y };
        float radius = RingRadius * MathF.Max(.9f, unit.m_model.m_gauge02LocalPosition.Y) * unit.Owner.WorldScale.X;
        for (int i = 0; i < RingCorners; i++)
        {
            Vector3 from = Corner(i), to = Corner(i + 1);
            brush.Pane([middle, from, to, middle], colour.WithAlpha(.2f * nearness));
            brush.Seam(from, to, Colour.Lerp(colour, Colour.White, .25f).WithAlpha(nearness), 2.6f);
        }

        Vector3 Corner(int number)
        {
            var (sin, cos) = MathF.SinCos(number * MathF.Tau / RingCorners);
            return middle + new Vector3(cos, 0, sin) * radius;
        }
    }
}
