using System.Numerics;

namespace GlassTide.Engine;

/// <summary>
/// A cloud of small pictures that face the viewer: sparks, petals, light. Pairs of numbers are the least and the most that one may
/// get. They fly along the object's up axis, spread out from it.
/// </summary>
public sealed class Particles : Drawable
{
    // Of their own: an effect more or less must not change how a seeded fight goes.
    static readonly Dice Dice = new();

    Particle[] particles = [];
    float clock, due;
    int count;
    bool isEmitting;

    struct Particle
    {
        public Vector3 Place, Speed;
        public float Age, Life, Size, Turn, Spin;
    }

    [Names("sprite")] public string Sprite { get; set; } = "";

    /// <summary>New ones a second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>New ones at once at the beginning of each round.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds of a round in which new ones come.</summary>
    public float Duration { get; set; } = 5;

    /// <summary>Begins a new round after each. Switched off, this one is the last.</summary>
    public bool Looping { get; set; } = true;

    /// <summary>The most that fly at the same time.</summary>
    public int Most { get; set; } = 500;

    public Vector2 Life { get; set; } = new(1, 1);
    public Vector2 Size { get; set; } = new(1, 1);
    public Vector2 Speed { get; set; } = new(1, 1);

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>What is left of size and speed at the end of a life.</summary>
    public float SizeAtEnd { get; set; } = 1;
    public float SpeedAtEnd { get; set; } = 1;

    /// <summary>The colours of a life, in equal steps. Without any: white that fades in its second half.</summary>
    // Empty, because a scene file adds its items to what a list holds.
    public List<Colour> Colours { get; set; } = [];

    /// <summary>Units a second and second, downwards in the world.</summary>
    public float Gravity { get; set; }

    /// <summary>Degrees away from up: 0 flies straight, 180 in all directions.</summary>
    public float Spread { get; set; } = 20;

    /// <summary>They begin anywhere in a ball of that size.</summary>
    public float Radius { get; set; }

    /// <summary>Those that fly stay behind when the object moves.</summary>
    public bool Trails { get; set; }

    /// <summary>Adds their light to what lies behind.</summary>
    public bool Glow { get; set; }

    /// <summary>Draws them between the flat things, in order of depth, instead of in the depth of the world.</summary>
    public bool AmongFlat { get; set; }

    public override DrawStage Stage => AmongFlat ? DrawStage.Flat : DrawStage.Clear;

    /// <summary>New ones may still come, or some still fly.</summary>
    public bool IsAlive => isEmitting || count > 0;

    /// <summary>How many fly.</summary>
    public int Count => count;

    /// <summary>Begins with a new round.</summary>
    public void Play()
    {
        isEmitting = true;
        clock = 0;
        due = Burst;
    }

    /// <summary>No new ones come; those that fly end their lives.</summary>
    public void Stop() => isEmitting = false;

    /// <summary>Takes away those that fly.</summary>
    public void Clear() => count = 0;

    public override void Draw(DrawList list)
    {
        if (count == 0)
            return;
        var picture = Sprites.Find(Sprite);
        var uv = picture?.Uv ?? new Vector4(0, 0, 1, 1);
        // Facing the camera, not its place: no one tilts at the edge of the picture.
        var camera = list.Camera.Owner;
        Vector3 right = camera.Right, up = camera.Up, forward = camera.Forward;
        // A size is that of the picture's longer side.
        var shape = picture == null ? Vector2.One : new Vector2(picture.Width, picture.Height) / MathF.Max(picture.Width, picture.Height);
        float scale = Owner.WorldScale.Y;
        for (int i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            float age = particle.Age / particle.Life, half = particle.Size * scale * (1 + (SizeAtEnd - 1) * age) / 2;
            var (sin, cos) = MathF.SinCos(particle.Turn * MathF.PI / 180);
            Vector3 x = (right * cos + up * sin) * half, y = (up * cos - right * sin) * half;
            var place = Trails ? particle.Place : Owner.ToWorld(particle.Place);
            list.Quads.Place(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, forward.X, forward.Y, forward.Z, 0, place.X, place.Y, place.Z, 1), 1);
            list.Quads.Rect(picture?.Texture, -shape.X, -shape.Y, shape.X, shape.Y, uv, ColourAt(age), Glow);
        }
    }

    protected override void OnEnabled() => Play();

    /// <summary>Room for as many as can fly at once, so that no later frame has to allocate.</summary>
    protected override void OnStarted()
    {
        float rounds = Looping && Duration > 0 ? MathF.Ceiling(Life.Y / Duration) + 1 : 1;
        float seconds = Looping ? Life.Y : MathF.Min(Life.Y, Duration);
        particles = new Particle[(int)MathF.Min(Most, Burst * rounds + Rate * (seconds + (float)Clock.LongestFrame) + 1)];
    }

    protected override void OnDisabled() => Clear();

    protected override void OnUpdate()
    {
        Fly(Clock.Delta);
        if (isEmitting)
            Emit(Clock.Delta);
    }

    void Fly(float seconds)
    {
        // Down is down in the world, wherever the object is turned.
        var fall = new Vector3(0, -Gravity, 0) * seconds;
        if (!Trails && Gravity != 0)
            fall = Vector3.Transform(fall, Quaternion.Inverse(Owner.Rotation));
        for (int i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = particles[--count];
                i--;
                continue;
            }
            particle.Speed += fall;
            particle.Place += particle.Speed * (seconds * (1 + (SpeedAtEnd - 1) * particle.Age / particle.Life));
            particle.Turn += particle.Spin * seconds;
        }
    }

    void Emit(float seconds)
    {
        clock += seconds;
        due += Rate * seconds;
        while (due >= 1)
        {
            due--;
            if (count < Most)
                Add();
        }
        if (clock < Duration)
            return;
        clock -= Duration;
        due += Burst;
        isEmitting = Looping;
    }

    void Add()
    {
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Min(Most, Math.Max(16, count * 2)));
        // Evenly over the part of the ball round "up" that the spread allows.
        float rise = Dice.Range(MathF.Cos(Spread * MathF.PI / 180), 1), flat = MathF.Sqrt(1 - rise * rise);
        var (sin, cos) = MathF.SinCos(Dice.Range(0, MathF.Tau));
        var way = new Vector3(flat * cos, rise, flat * sin);
        var place = Radius > 0 ? Dice.InSphere(Radius) : Vector3.Zero;
        if (Trails)
        {
            place = Owner.ToWorld(place);
            way = Vector3.Transform(way, Owner.Rotation) * Owner.WorldScale.Y;
        }
        particles[count++] = new Particle
        {
            Place = place,
            Speed = way * Between(Speed),
            Life = MathF.Max(Between(Life), 0.001f),
            Size = Between(Size),
            Turn = Spin == Vector2.Zero ? 0 : Dice.Range(0f, 360f),
            Spin = Between(Spin),
        };
    }

    Colour ColourAt(float age)
    {
        if (Colours.Count < 2)
            return Colours.Count == 0 ? Colour.White.WithAlpha(MathF.Min(1, 2 - 2 * age)) : Colours[0];
        float place = age * (Colours.Count - 1);
        int before = Math.Min((int)place, Colours.Count - 2);
        return Colour.Lerp(Colours[before], Colours[before + 1], place - before);
    }

    static float Between(Vector2 pair) => Dice.Range(pair.X, pair.Y);
}
