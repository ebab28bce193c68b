/*
 * Turns the creature recipes into battle bundle jobs: first enemies whose body has a recipe in
 * Creatures.All, then the animals. A creature is built only when its job's lambda runs; Make then
 * stains the glass, packs body and core on the creature's skeleton and lets Play sample the moves
 * at 20 keys a second. Jobs is an iterator, so the moves are read at its first step, once for all
 * jobs.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using GlassTide.Builder.Art;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Figures;

/// <summary>Makes the reflections and the animals for battles, with the same names of places and states as people have.</summary>
sealed class CreatureMaker : IMaker
{
    const string Moves = "content/figures/reflections.xml";

    /// <summary>
    /// Play reads these five parts by name, three numbers for at, turn and size and one for life
    /// and open. These values mean unmoved, full size, swaying fully and closed.
    /// </summary>
    static readonly Dictionary<string, float[]> Rest = new()
    {
        ["at"] = [0, 0, 0], ["turn"] = [0, 0, 0], ["size"] = [1, 1, 1], ["life"] = [1], ["open"] = [0],
    };

    static readonly Look Glowing = new(new JsonObject { ["outline"] = 0 }, Plain: true);

    public IEnumerable<Job> Jobs(string top)
    {
        var moves = Move.ReadAll(top, Moves, Rest);
        foreach (var enemy in Characters.Enemies(top))
            if (Creatures.All.TryGetValue(Characters.BodyOf(enemy), out var make))
            {
                var heart = Foes.HeartOf(enemy);
                yield return Figure(enemy["id"], $"{heart}", () => make(heart), isEnemy: true);
            }
        foreach (var (id, make) in Animals.All)
            yield return Figure(id, "", make, isEnemy: false);

        Job Figure(string id, string data, Func<Creature> make, bool isEnemy)
        {
            var job = FigureMaker.Bundle($"SD_{id}{Person.FirstOutfit}", data, name => Make(name, make(), moves), Templates.Battle,
                () => Controllers.Battle(isEnemy));
            return job with { Inputs = [.. job.Inputs, Moves] };
        }
    }

    static GlbFile Make(string name, Creature creature, List<Move> moves)
    {
        // Shine comes before packing because it overwrites the corners' colours, and it needs the
        // hearts and corners already in place.
        creature.Shine();
        var file = new GlbFile(name, creature.Skeleton);
        file.Add("reflection", [(creature.Body, Looks.Glass(small: true)), (creature.Core, Glowing)], []);
        foreach (var move in moves)
            file.Add(move.Name, move.Loops, Play(creature, move));
        return file;
    }

    /// <summary>A loop lasts as long as the creature sways, and tells its times in parts of that.</summary>
    static Follow.Result Play(Creature creature, Move move)
    {
        float length = move.Loops ? creature.Round : move.Length;
        var result = new Follow.Result(length, [], [], [], []);
        int count = (int)MathF.Ceiling(length * 20);
        for (int i = 0; i <= count; i++)
        {
            // The last key is cut to the length: .33 s gives 7 steps, ending at .30 and .33. Turn
            // wants the key in seconds, as it divides by Round itself, so a loop ends where its
            // sway began.
            float key = MathF.Min(length, i / 20f), time = move.Loops ? key / length : key;
            float[] turn = move.Part("turn", time);
            float life = move.Part("life", time)[0], open = move.Part("open", time)[0];
            Set("body", Quaternion.CreateFromYawPitchRoll(turn[1] * MathF.PI / 180, turn[0] * MathF.PI / 180, -turn[2] * MathF.PI / 180));
            foreach (var limb in creature.Limbs)
                Set(limb.Name, creature.Turn(limb, key, life, open));
            result.Places[key] = new Vector3(move.Part("at", time));
            result.Sizes[key] = new Vector3(move.Part("size", time));
            result.Faces[key] = [];

            void Set(string bone, Quaternion value) =>
                (result.Turns.TryGetValue(bone, out var track) ? track : result.Turns[bone] = [])[key] = value;
        }
        return result;
    }
}
