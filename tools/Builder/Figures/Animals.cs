using System.Numerics;
using GlassTide.Builder.Art;
using SkiaSharp;

namespace GlassTide.Builder.Figures;

/// <summary>The helpers that are no people. They are cut like the reflections, in colours of their own.</summary>
static class Animals
{
    public static readonly Dictionary<string, Func<Creature>> All = new() { ["sc_sumi"] = Cat, ["sc_tegami"] = Gull, ["sc_mayo"] = Lost };

    static readonly SKColor Amber = Tone.Hex("#ffb02e"), Rose = Tone.Hex("#ff8fb4"), Ribbon = Tone.Hex("#c8407a");

    /// <summary>A black cat that sits upright and watches.</summary>
    static Creature Cat()
    {
        SKColor fur = Tone.Hex("#3a3f7c");
        var c = new Creature(.74f, .3f) { Round = 2.6f, Light = Tone.Hex("#7d88d4"), Shadow = Tone.Hex("#15163c") };
        c.Add(new Limb("head", null, new(0, .42f, .03f), new(3, 5, 3), .2f, new(-14, 0, 0)));
        c.Add(new Limb("tail", null, new(.04f, .06f, -.15f), new(0, 10, 6), .3f));
        c.Add(new Limb("tip", "tail", new(.19f, .16f, -.15f), new(0, 0, 22), .5f, new(0, 0, -30)));
        c.Turned(9, "body", [(.45f, .05f, .05f, new(0, 0, .02f)), (.37f, .088f, .08f, new(0, 0, .015f)), (.22f, .122f, .122f, new(0, 0, -.02f)),
            (.07f, .145f, .155f, new(0, 0, -.035f)), (0, .12f, .135f, new(0, 0, -.035f)), (0, .002f, .002f, new(0, 0, -.035f))], fur);
        c.Turned(10, "head", [(.68f, .03f, .03f, new(0, 0, .04f)), (.65f, .1f, .085f, new(0, 0, .045f)), (.55f, .15f, .122f, new(0, 0, .05f)),
            (.46f, .125f, .105f, new(0, 0, .055f)), (.405f, .05f, .045f, new(0, 0, .05f))], fur);
        foreach (int side in new[] { 1, -1 })
        {
            c.Body.Shard(new(side * .07f, .585f, .04f), new Vector3(side * .055f, .165f, -.01f), .056f, fur.Light(.12f), "head", 4, .3f, .5f, .5f);
            c.Body.Shard(new(side * .078f, .62f, .064f), new Vector3(side * .035f, .095f, -.008f), .026f, Tone.Hex("#8a66b4"), "head", 4, .3f, .4f);
            Eye(c, new(side * .062f, .56f, .163f), new(side * .35f, .05f, 1), .031f, Amber);
            c.Body.Shard(new(side * .048f, .035f, .07f), new Vector3(0, -.008f, .11f), .036f, fur.Light(.2f), "body", 6, .6f, .8f, .7f);
        }
        c.Core.Gem(new(0, .512f, .178f), Vector3.UnitZ, .011f, Rose, "head", .8f);
        c.Body.Rod(Forms.Ring(10, (sin, cos) => new Vector3(.075f * sin, .415f, .02f + .072f * cos)), _ => .013f, Ribbon, _ => "body", 5, 20);
        c.Core.Gem(new(0, .395f, .102f), Vector3.UnitZ, .022f, Palette.Gold, "body");
        c.Body.Rod([new(.02f, .05f, -.14f), new(.13f, .05f, -.19f), new(.21f, .16f, -.15f), new(.2f, .3f, -.13f), new(.24f, .38f, -.12f)],
            v => .032f - .012f * v, fur.Light(.08f), v => v < .5f ? "tail" : "tip", 6, 12);
        return c;
    }

    /// <summary>The mail gull with its red bag, about to fly off.</summary>
    static Creature Gull()
    {
        SKColor white = Tone.Hex("#f6f8ff"), dark = Tone.Hex("#4a54a0"), beak = Tone.Hex("#ffa53a");
        var c = new Creature(.74f, .3f) { Round = 1.4f, Light = SKColors.White, Shadow = Tone.Hex("#a9b8ea") };
        c.Add(new Limb("head", null, new(0, .42f, 0), new(4, 7, 4), .2f, new(-16, 0, 0)));
        c.Turned(9, "body", [(.46f, .055f, .055f, default), (.38f, .115f, .11f, default), (.26f, .155f, .155f, new(0, 0, -.015f)),
            (.14f, .12f, .135f, new(0, 0, -.03f)), (.075f, .03f, .04f, new(0, 0, -.03f))], white);
        c.Turned(10, "head", [(.67f, .025f, .025f, new(0, 0, .02f)), (.635f, .085f, .085f, new(0, 0, .02f)), (.55f, .118f, .115f, new(0, 0, .025f)),
            (.465f, .085f, .08f, new(0, 0, .015f)), (.42f, .05f, .05f, default)], white);
        c.Body.Shard(new(0, .545f, .12f), new Vector3(0, -.035f, .13f), .032f, beak, "head", 5, .2f, .8f, .8f);
        c.Body.Pane([new(-.03f, .17f, -.15f), new(.03f, .17f, -.15f), new(.08f, .08f, -.33f), new(-.08f, .08f, -.33f)], dark, "body", .02f);
        foreach (int side in new[] { 1, -1 })
        {
            string wing = side > 0 ? "wingL" : "wingR";
            Vector3 P(float x, float y, float z) => new(side * x, y, z);
            c.Add(new Limb(wing, null, P(.12f, .36f, -.02f), new(0, 0, side * 13), 0, new(0, 0, side * 34)));
            c.Body.Pane([P(.1f, .39f, .03f), P(.19f, .52f, .01f), P(.29f, .6f, -.03f), P(.27f, .4f, -.07f), P(.13f, .22f, -.06f)], white, wing, .02f);
            c.Body.Pane([P(.21f, .535f, 0), P(.35f, .71f, -.05f), P(.29f, .5f, -.055f)], dark, wing, .014f);
            Eye(c, P(.07f, .565f, .118f), new(side * .55f, .05f, 1), .024f, white);
            c.Body.Rod([P(.05f, .1f, -.02f), P(.055f, .012f, -.01f)], _ => .011f, beak, _ => "body", 5, 1);
            c.Body.Pane([P(.055f, .01f, -.03f), P(.02f, .008f, .07f), P(.1f, .008f, .065f)], beak, "body", .012f);
        }
        c.Body.Rod([new(-.09f, .41f, .06f), new(-.02f, .33f, .142f), new(.09f, .235f, .14f)], _ => .009f, Ribbon, _ => "body", 5, 8);
        c.Body.Disc(new(.1f, .19f, .135f), new(.45f, 0, 1), .068f, .022f, Ribbon, Ribbon.Light(.2f), "body", 6);
        c.Core.Gem(new(.113f, .19f, .172f), new(.45f, 0, 1), .014f, Palette.Gold, "body");
        return c;
    }

    /// <summary>A drop that has lost its window and found a leaf.</summary>
    static Creature Lost()
    {
        SKColor water = Tone.Hex("#6fe0d0"), leaf = Tone.Hex("#3fb27c");
        var c = new Creature(.72f, .26f) { Round = 1.8f, Light = Tone.Hex("#e9fffa"), Shadow = Tone.Hex("#2f7fb0") };
        c.Add(new Limb("tip", null, new(0, .4f, 0), new(0, 0, 10), .2f));
        c.Turned(9, "body", [(.56f, .002f, .002f, default), (.46f, .05f, .046f, default), (.37f, .115f, .108f, default),
            (.26f, .175f, .165f, default), (.14f, .195f, .185f, default), (.05f, .15f, .14f, default), (.01f, .002f, .002f, default)], water,
            hold: (ring, _) => ring < 2 ? "tip" : "body");
        foreach (int side in new[] { 1, -1 })
        {
            Eye(c, new(side * .062f, .235f, .178f), new(side * .3f, .1f, 1), .027f, Creature.Night);
            c.Core.Gem(new(side * .052f, .25f, .192f), Vector3.UnitZ, .008f, SKColors.White, "body", 1);
            c.Core.Disc(new(side * .11f, .18f, .166f), new(side * .6f, 0, 1), .02f, .002f, Rose, Rose, "body", 8);
        }
        c.Body.Rod([new(-.025f, .182f, .193f), new(0, .168f, .197f), new(.025f, .182f, .193f)], _ => .005f, Creature.Night, _ => "body", 4, 6);
        c.Body.Rod([new(0, .5f, 0), new(.03f, .64f, -.01f)], _ => .008f, leaf, _ => "tip", 5, 2);
        c.Body.Pane([new(-.17f, .6f, .05f), new(-.05f, .66f, .13f), new(.12f, .66f, .12f), new(.24f, .62f, .02f), new(.12f, .66f, -.11f),
            new(-.06f, .65f, -.11f)], leaf, "tip", .02f);
        return c;
    }

    /// <summary>Round, with a dark pupil.</summary>
    static void Eye(Creature c, Vector3 at, Vector3 facing, float size, SKColor colour) =>
        c.Core.Disc(at, facing, size, .004f, colour, Creature.Night, c.Limbs.Any(limb => limb.Name == "head") ? "head" : "body", 8);
}
