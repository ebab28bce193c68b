/*
 * Checks built figures against the names that the game uses for their nodes, animation states,
 * clips and mesh parts. Open fetches a bundle from the program's AssetBundles and steps the world
 * until it is there; Put copies the figure out of it into the scene. The animation tests then set
 * triggers or numbers and step until the expected state is reached.
 */
namespace GlassTide.Tests;

/// <summary>The built figures have the places and states that the game asks for by name.</summary>
public class FigureTests : HeadlessTest
{
    public FigureTests() => Beginning.Prepare();

    /// <summary>All people come out of one mould; the gallery shows each of them.</summary>
    public static TheoryData<string> Fighters =>
        ["SD_nagi01", "SD_en_shizuku01", "SD_en_utsushi01", "SD_en_uo01", "SD_en_boushi01", "SD_en_kasa01",
            "SD_en_kujira01", "SD_sc_kai01", "SD_sc_tegami01"];

    [Theory]
    [MemberData(nameof(Fighters))]
    public void A_fighter_has_the_battles_places_and_leaves_by_the_states_that_are_waited_for(string name)
    {
        // Names with _en_ expect states ending in L, others in R: SD_en_uo01 dies in SDCH_dead_L,
        // SD_nagi01 in SDCH_dead_R. Retreat and melted end in L for both.
        string side = name.Contains("_en_") ? "L" : "R";
        var figure = Put(name);
        Assert.Equal("SDCH_Top", figure.Children[0].Name);
        foreach (string node in new[] { "SDCH_move", "SDCH_plane", "SDCH_center01", "SDCH_center02", "SDCH_gauge02", "SDCH_face02",
            "SDCH_effect01" })
            Assert.NotNull(figure.Get<Figure>()!.Node(node));
        var animator = figure.Get<Animator>()!;
        // The order matters, as one figure goes through all the pairs and each trigger starts from
        // the state that the one before has left.
        foreach (var (trigger, state) in new[]
        {
            ("standby", "Base Layer.Standby"), ("invocation", "Base Layer.SDCH_invocation_" + side),
                ("invocation_return", "Base Layer.Standby"), ("damage", "Damage.Damage"),
            ("warp_in", "Base Layer.SDCH_warp_in_" + side), ("warp_out", "Base Layer.SDCH_warp_out_" + side),
                ("retreat", "Base Layer.SDCH_retreat_L"),
            ("dead", "Base Layer.SDCH_dead_" + side), ("dead_boss", "Base Layer.SDCH_dead_boss"), ("melted", "Base Layer.SDCH_melted_L"),
        })
        {
            animator.Trigger(trigger);
            // Waiting for the change to end as well keeps the next trigger from falling into a
            // running transition.
            Player.StepUntil(() => animator.Current.Path == state && !animator.IsChanging, 1);
        }
        // The last state, melted, must also play on until its time reaches 1.
        Player.StepUntil(() => animator.Current.Time >= 1, 3);
    }

    [Fact]
    public void A_talker_takes_poses_and_faces_by_number_and_blushes_beside_them()
    {
        var figure = Put("CH_sorane01");
        // Body and blush sit on the figure itself, the face on its child "shape". The two
        // animators get their controllers from separate bundles, while the blush is a clip player
        // that needs none.
        var (body, face, blush) = (figure.Get<Animator>()!, figure.Child("shape")!.Get<Animator>()!, figure.Get<ClipPlayer>()!);
        body.Controller = Open("ACT_FemaleAnimatorController").Get<AnimatorController>("ACT_FemaleAnimatorController");
        face.Controller = Open("ShapeFemaleAnimatorController").Get<AnimatorController>("ShapeFemaleAnimatorController");
        foreach (int pose in new[] { 1002, 1010, 9999 })
        {
            // A pose needs its number first and then the trigger; a face below changes by the
            // number alone. The state reached is known by its tag, which is the number as text.
            body.Set("pose", pose);
            body.Trigger("trigger");
            Player.StepUntil(() => body.Current.Tag == $"{pose}" && !body.IsChanging, 1);
        }
        foreach (int shape in new[] { 1002, 2002, 1009 })
        {
            face.Set("Shape", shape);
            Player.StepUntil(() => face.Current.Tag == $"{shape}", 1);
        }
        Assert.True(blush.Has("head_pink_init") && blush.Has("head_pink_off") && blush.Play("head_pink_on"));
        Player.StepUntil(() => !blush.IsPlaying, 1);
    }

    [Theory]
    [InlineData("CH_nagi01", 2)]
    [InlineData("CH_riku01", 1)]
    [InlineData("SD_riku01", 1)]
    public void Only_an_eye_that_is_seen_has_a_brow(string name, int count)
    {
        var brows = Put(name).GetAllBelow<MeshRenderer>().SelectMany(renderer => renderer.Parts).Single(part => part.Mesh!.Name == "brows");
        // Each corner becomes true or false by its side of X = 0, so the count of distinct values
        // is the number of sides with a brow: 2 for CH_nagi01, 1 for CH_riku01.
        Assert.Equal(count, brows.Mesh!.Vertices.Select(corner => corner.Position.X > 0).Distinct().Count());
    }

    [Theory]
    [InlineData("CH_gen02")]
    [InlineData("SD_gen02")]
    [InlineData("SD_sc_kai01")]
    public void Fronts_that_cross_keep_the_left_on_top_in_a_mirrored_view(string name)
    {
        var fronts = Put(name).GetAllBelow<MeshRenderer>().SelectMany(renderer => renderer.Parts).Single(part => part.Mesh!.Name == "fronts");
        // The material's turning point has to lie at the mean U of the mesh's corners, within .01;
        // a change to the mesh's texture coordinates must carry over to turnsBackAt.
        Assert.Equal(fronts.Mesh!.Vertices.Average(corner => corner.Uv.X), fronts.Material.GetFloat("turnsBackAt"), .01f);
    }

    /// <summary>
    /// Waits at most 500 steps of 0.01, 5 in world time. A bundle that does not open gives null, on
    /// which the caller's Get fails.
    /// </summary>
    static Bundle Open(string name)
    {
        var request = Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Bundle.FileName(name)));
        for (int i = 0; i < 500 && !request.IsDone; i++)
            World.Step(0.01);
        return request.Result!;
    }

    /// <summary>
    /// Hands out a copy, not the bundle's own template, after one step of the world.
    /// </summary>
    static SceneObject Put(string name)
    {
        var figure = Open(name).Get<SceneObject>(name)!.Copy();
        World.Step(0.02);
        return figure;
    }
}
