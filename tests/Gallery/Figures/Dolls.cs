using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Animated figures: one talks, one waves, one is fading, and all look at a wandering light.</summary>
sealed class Dolls : IExhibit
{
    public const string Body = """
        { "start": "idle", "states": [ { "path": "idle", "clip": "idle", "loop": true }, { "path": "wave", "clip": "wave", "next": "idle" } ],
          "changes": [ { "trigger": "wave", "to": "wave" } ] }
        """;

    public const string Face = """
        { "start": "still", "states": [ { "path": "still", "morphs": { "mouthOpen": 0 }, "loop": true }, { "path": "talk", "clip": "talk", "loop": true },
                                        { "path": "asleep", "morphs": { "blink": 1 }, "loop": true } ],
          "changes": [ { "if": { "face": 1 }, "to": "talk" }, { "if": { "face": 2 }, "to": "asleep" }, { "if": { "face": 0 }, "to": "still" } ] }
        """;

    public void Build()
    {
        var camera = new SceneObject("Camera") { Position = new Vector3(0, 0.55f, -3.1f) }.Add<Camera>();
        (camera.FieldOfView, camera.Background) = (28, Colour.Parse("#bfe3f5"));
        var light = new SceneObject("Light").Add<Wanderer>().Owner;
        var (model, body, face) = (Model.Read("doll", Doll.Glb()), AnimatorController.Read("body", Body), AnimatorController.Read("face", Face));
        for (int i = 0; i < 4; i++)
        {
            var doll = new SceneObject($"Doll{i}") { Position = new Vector3(i * 0.62f - 0.93f, 0, 0), Angles = new Vector3(0, 180, 0) };
            var figure = doll.Add<Figure>(figure => figure.Model = model);
            var animator = doll.Add<Animator>(animator => animator.Controller = body);
            if (i == 1)
                animator.Trigger("wave");
            new SceneObject("face", doll).Add<Animator>(animator => animator.Controller = face).Set("face", i % 3);
            doll.Add<LookAt>(look => look.Target = light);
            if (i == 3)
                foreach (var part in figure.Looks!.Parts)
                    part.Material.Colour = Colour.White.WithAlpha(0.5f);
        }
    }
}

/// <summary>Goes round in front of the figures.</summary>
sealed class Wanderer : Component
{
    protected override void OnUpdate()
    {
        var (sin, cos) = Math.SinCos(Clock.Now * 2);
        Owner.Position = new Vector3((float)sin * 1.5f, 0.8f + (float)cos * 0.4f, -1.6f);
    }
}
