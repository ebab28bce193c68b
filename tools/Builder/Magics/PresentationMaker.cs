/*
 * Turns the game's magic tables into build jobs whose output is bundles of XML templates. Jobs
 * loads the tables and lookups once, then walks the distinct magics that Uses finds. For each it
 * has Presentation build the templates, adds a SpecialCutIn where one applies, and passes the list
 * to Writing, which turns it into a job. BlowOf and ActorOf are local to Jobs because they read
 * its lookups.
 */
using System.Xml.Linq;
using GlassTide.Builder.Art;
using GlassTide.Builder.CutIns;
using GlassTide.Builder.Figures;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder.Magics;

/// <summary>
/// Makes the bundle of every magic in the tables: N_ and its id for a normal one, S_ for a special. It holds the template with the
/// magic's <see cref="MagicData"/>, its effects, and for the special of a person a cut-in, unless content/bundles has one written by hand.
/// <list type="bullet">
/// <item>Presentation.cs: the template and its effects</item>
/// <item>SpecialCutIn.cs: the cut-in and its acting</item>
/// </list>
/// </summary>
sealed class PresentationMaker : IMaker
{
    const string Source = "content/cast/magics.xml", Wardrobe = "content/figures/wardrobe.xml", Blows = "content/templates/fx/blow";

    /// <summary>The blow of somebody for whom neither a row nor a weapon tells one.</summary>
    const string PlainBlow = "gauntlet";

    /// <summary>
    /// Has to name a move in SpecialCutIn.Source, because ActorOf looks it up there by key.
    /// </summary>
    const string PlainPose = "raise";

    public IEnumerable<Job> Jobs(string top)
    {
        var book = TableMaker.Make(top);
        // The first use of a magic wins, and with it the card, person and element. Uses lists
        // persona cards before enemies, so a magic that both have is shown as the persona's.
        var uses = Uses(book).DistinctBy(use => use.Magic).ToList();
        var users = uses.SelectMany(use => (string[])[use.Who, use.Card]).ToHashSet();
        var rows = Row.All(top, Source).ToDictionary(row => row.Pick("id", users));
        // Sorted by ordinal, so the list doesn't depend on the file system's order or the culture.
        string[] blows =
            [.. Directory.EnumerateFiles(Path.Combine(top, Blows), "*.xml").Select(Path.GetFileNameWithoutExtension).Order(StringComparer.Ordinal)!];
        var weapons = Row.All(top, Wardrobe).ToDictionary(row => row["id"], row => row.Pick("weapon", Weapon.All.Keys));
        string[] grains = [.. new Icons().Sprites(top).Select(icon => icon.Name), .. ElementLook.All.Values.Select(look => look.Grain)];
        var people = new Cast(top).People;
        var magics = book.All<MstMagic>().ToDictionary(magic => magic.mst_magic_id);
        var poses = Move.ReadAll(top, SpecialCutIn.Source, Stance.Rest).ToDictionary(move => move.Name);
        List<Move> moves = [.. Move.ReadAll(top, Move.File, Stance.Rest), .. poses.Values];
        var closings = rows.Values.Where(row => row.Kind == "person")
            .ToDictionary(row => row["id"], row => (Attack: row.Pick("attack", poses), Aid: row.Pick("aid", poses)));
        foreach (var use in uses)
        {
            var special = use.IsSpecial ? rows.GetValueOrDefault(use.Card) : null;
            // A null grain leaves the element's own small picture in place.
            string? grain = special?.Get("grain") is { Length: > 0 } ? special.Pick("grain", grains) : null;
            var presentation = new Presentation(magics[use.Magic], use.IsSpecial, use.Element, BlowOf(use.Who), grain);
            // Stays null for normal magics, for ids that are not in MstPersona and for somebody
            // who is not in the cast; these get no cut-in.
            var card = use.IsSpecial ? book.All<MstPersona>().FirstOrDefault(card => card.mst_persona_id == use.Card && people.ContainsKey(use.Who)) : null;
            // A cut-in written by hand counts here too: the template must refer to it although
            // none is generated below.
            var templates = presentation.Templates(hasCutIn: card != null).ToList();
            if (card != null && !File.Exists(Path.Combine(top, "content", FileOf(presentation.Name, presentation.CutInName))))
            {
                // Only the synchro special has a partner; the same card's own special is acted
                // alone.
                var partner = use.Magic == card.synchro_special_id ? ActorOf(card.partner_chara_id) : null;
                var leader = ActorOf(use.Who);
                var cutIn = new SpecialCutIn(presentation, card, leader, partner, special?.Get(partner == null ? "cry" : "together") ?? "", moves);
                templates.Add(cutIn.Template());
                yield return cutIn.Acting(presentation.Name, leader, top);
                if (partner != null)
                {
                    yield return cutIn.Acting(card.partner_special_data, partner, top);
                    yield return Writing(card.partner_special_data, [.. cutIn.PartnersTemplates(card.partner_special_data)]);
                }
            }
            yield return Writing(presentation.Name, templates);
        }

        // The fighter's row goes before their weapon, and the plain blow comes last.
        string BlowOf(string who) => rows.GetValueOrDefault(who) is { } fighter && fighter.Get("blow") != "" ? fighter.Pick("blow", blows)
            : weapons.GetValueOrDefault(who, PlainBlow);

        Actor ActorOf(string who)
        {
            // The fallback is evaluated on every call, so the plain pose must exist even when the
            // person has a row.
            var (attack, aid) = closings.GetValueOrDefault(who, (poses[PlainPose], poses[PlainPose]));
            return new Actor(people[who], BlowOf(who), attack, aid);
        }
    }

    /// <summary>Every magic with a card that has it. An enemy has its magics on several cards: the first decides the colours.</summary>
    static IEnumerable<(string Magic, bool IsSpecial, string Card, string Who, string Element)> Uses(Book book)
    {
        // The empty first field marks a source that adds no normal magic, so the loop below skips
        // it.
        var cards = book.All<MstPersona>().Select(card => (card.normal_id, card.special_id, Id: card.mst_persona_id, card.mst_chara_id, card.element))
            .Concat(book.All<MstPersona>().Select(card => ("", card.synchro_special_id, card.mst_persona_id, card.mst_chara_id, card.element)))
            .Concat(book.All<MstEnemyPersona>().Select(card => (card.normal_id, card.special_id, card.mst_enemy_persona_id, card.mst_chara_id, card.element)))
            .Concat(book.All<MstSubpersona>().Select(card => ("", card.special_id, card.mst_subpersona_id, card.mst_chara_id, card.element)));
        foreach (var (normal, special, id, who, element) in cards)
        {
            if (normal != "")
                yield return (normal, false, id, who, element);
            if (special != "")
                yield return (special, true, id, who, element);
        }
    }

    static Job Writing(string bundle, List<XElement> templates)
    {
        // The texts are made now, not when the job runs, so that they can serve as its Data. With
        // no inputs listed, a changed text is what makes the job run again. Two templates of one
        // name would throw here.
        var texts = templates.ToDictionary(template => FileOf(bundle, template.Attribute("name")!.Value), template => template.ToString());
        return new Job($"magics/{bundle}", [.. texts.Keys], [], folder =>
        {
            foreach (var (file, text) in texts)
                File.WriteAllText(Path.Combine(folder, file), text);
        })
        {
            Data = string.Concat(texts.Values),
        };
    }

    /// <summary>
    /// Serves below the output folder and below content alike, which is how a cut-in written by
    /// hand is found: S_7 and S_7_cutin give bundles/S_7/S_7_cutin.xml.
    /// </summary>
    static string FileOf(string bundle, string template) => $"bundles/{bundle}/{template}.xml";
}
