using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>Counts what is clicked anywhere on the page.</summary>
sealed class Clicks : Component
{
    int count;

    public Label? Counter;

    protected override void OnStarted()
    {
        foreach (var button in Owner.GetAllBelow<Button>())
            button.Clicked += () => Counter!.Text = $"{button.Owner.Name}　{++count} 回目";
    }
}

/// <summary>A gauge to play with.</summary>
sealed class Filled : Component
{
    public float Value;

    [Message] public void Hit() => Gauge.Value -= 0.2f;
    [Message] public void Heal() => Gauge.Value += 0.3f;

    protected override void OnStarted() => Gauge.Jump(Value);

    Gauge Gauge => Get<Gauge>()!;
}

/// <summary>Fills its grid with copies of a template. The one that was tapped last is gold.</summary>
sealed class Rows : Component
{
    static readonly (string Name, string Note)[] Parties =
        [("潮騒の一番隊", "ナギ・アカリ・リク・トウマ　戦力 18,420"), ("月下の合唱隊", "ソラネ・イオリ・カノン　戦力 15,070"), ("千の隠し", "岩城ゲン　戦力 6,300"), ("空き部隊", "隊員がいません")];

    public SceneObject? Template;
    public int Count;

    protected override void OnCreated()
    {
        for (int i = 0; i < Count; i++)
        {
            var cell = Template!.Copy(Owner);
            cell.Name = $"{Template.Name}{i}";
            cell.Get<Button>()!.Clicked = () => Choose(cell);
            Fill(cell, i);
        }
        Choose(Owner.Children[0]);
    }

    void Choose(SceneObject chosen)
    {
        foreach (var cell in Owner.Children)
            cell.Get<Sprite>()!.Picture = cell == chosen ? "strip_gold" : "strip_milk";
    }

    static void Fill(SceneObject cell, int i)
    {
        new SceneObject("Attribute", cell) { LocalPosition = new Vector3(-298, 0, 0) }
            .Add<Sprite>(sprite => (sprite.Picture, sprite.Width, sprite.Height) = ($"attribute0{i % 5 + 1}", 40, 40));
        var (name, note) = Parties[i % 4];
        Write("Name", new Vector3(-262, 11, 0), name, 18, FontWeight.Bold, "ink");
        Write("Note", new Vector3(-262, -13, 0), note, 13, FontWeight.Regular, "ink2");

        void Write(string part, Vector3 place, string text, float size, FontWeight weight, string colour) =>
            new SceneObject(part, cell) { LocalPosition = place }.Add<Label>(label =>
                (label.Text, label.Size, label.Weight, label.Colour, label.Pivot) = (text, size, weight, Styles.Colour(colour), Pivot.Left));
    }
}

/// <summary>Opens the gallery's own page to be read.</summary>
sealed class Reading : Component
{
    public static string Folder => Rooms.File("web");

    protected override void OnStarted()
    {
        Get<VisiblePage>()!.Folder = Folder;
        Get<VisiblePage>()!.Load("reading.html");
    }
}

/// <summary>Opens and closes a dialog with its tweens.</summary>
sealed class Opening : Component
{
    [Message]
    public void Open()
    {
        Owner.Active = true;
        Tween.PlayGroup(Owner, 1);
    }

    [Message] public void Close() => Tween.PlayGroup(Owner, 3, () => Owner.Active = false);
}

/// <summary>Each curve and each kind of tween, running to and fro.</summary>
sealed class Motions : Component
{
    protected override void OnCreated()
    {
        float y = 210;
        foreach (var curve in Enum.GetValues<Curve>())
        {
            Write(curve.ToString(), -350, y -= 34);
            Shard(-200, y, curve).Add<TweenPosition>(tween => (tween.From, tween.To) = (new Vector3(-200, y, 0), new Vector3(120, y, 0)));
        }
        y = 210;
        Kind<TweenScale>(250, y -= 34, tween => tween.From = new Vector3(0.3f));
        Kind<TweenRotation>(250, y -= 50, tween => tween.To = new Vector3(0, 0, 180));
        Kind<TweenColour>(250, y -= 50, tween => tween.To = Styles.Colour("coral"));
        Kind<TweenAlpha>(250, y -= 50, tween => tween.From = 0);
        Kind<TweenFill>(250, y -= 50, tween => tween.To = 1);
        Kind<TweenArc>(250, y -= 50, tween => (tween.From, tween.To, tween.Bend) =
            (new Vector3(420, y, 0), new Vector3(520, y, 0), new Vector3(470, y + 60, 0)));
    }

    void Kind<T>(float x, float y, Action<T> fill) where T : Tween, new()
    {
        Write(typeof(T).Name, x, y);
        Shard(x + 200, y, Curve.Sine).Add<T>(fill);
    }

    SceneObject Shard(float x, float y, Curve curve)
    {
        var shard = new SceneObject("Shard", Owner) { LocalPosition = new Vector3(x, y, 0) };
        shard.Add<Sprite>(sprite => (sprite.Picture, sprite.Width, sprite.Height) = ("shard", 28, 40));
        shard.Add<Start>(start => start.Curve = curve);
        return shard;
    }

    void Write(string text, float x, float y) =>
        new SceneObject(text, Owner) { LocalPosition = new Vector3(x, y, 0) }
            .Add<Label>(label => (label.Text, label.Size, label.Pivot) = (text, 16, Pivot.Left));

    sealed class Start : Component
    {
        public Curve Curve;

        protected override void OnStarted()
        {
            var tween = Get<Tween>()!;
            (tween.Curve, tween.Duration, tween.Style) = (Curve, 1.4f, TweenStyle.PingPong);
        }
    }
}

/// <summary>Gives its widget a texture of its own.</summary>
sealed class Stripes : Component
{
    protected override void OnCreated()
    {
        var pixels = new byte[64 * 64 * 4];
        for (int i = 0; i < pixels.Length; i += 4)
        {
            int x = i / 4 % 64, y = i / 256;
            (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = ((byte)(x * 4), (byte)(y * 4), (byte)((x + y) / 8 % 2 * 90 + 160), 255);
        }
        var texture = new Texture("stripes", 64, 64, pixels);
        Get<TextureWidget>()!.Texture = texture;
        texture.Release();
    }
}

/// <summary>Goes to and fro between two places.</summary>
sealed class Springy : Component
{
    [Message] public void Pull() => Spring.Move(Owner, Owner.LocalPosition with { X = Owner.LocalPosition.X > 200 ? 60 : 360 });
}
