using System.Text.RegularExpressions;
using GlassTide.Builder;
using GlassTide.Builder.Replies;
using GlassTide.Builder.Tables;

namespace GlassTide.Tests;

public sealed class TableMakerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;

    public TableMakerTests()
    {
        foreach (string part in (string[])["content/tables", "content/cast", "content/figures"])
            Copy(part);
    }

    void Copy(string part)
    {
        Directory.CreateDirectory(Path.Combine(folder, part));
        foreach (string file in Directory.EnumerateFiles(Path.Combine(BuiltTables.Top, part)))
            File.Copy(file, Path.Combine(folder, part, Path.GetFileName(file)), true);
        foreach (string inner in Directory.EnumerateDirectories(Path.Combine(BuiltTables.Top, part)))
            Copy($"{part}/{Path.GetFileName(inner)}");
    }

    /// <param name="most">How many of them; all if it is negative.</param>
    void Replace(string file, string old, string now, int most = -1)
    {
        string path = Path.Combine(folder, "content", file), text = File.ReadAllText(path);
        Assert.Contains(old, text);
        File.WriteAllText(path, new Regex(Regex.Escape(old)).Replace(text, _ => now, most));
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void A_few_words_become_a_whole_magic()
    {
        var magics = TableMaker.Make(folder).All<MstMagic>().ToDictionary(magic => magic.mst_magic_id);
        var hit = magics["ps_nagi02_s"]; // hit enemies, spddown 20
        Assert.Equal(("attack", "enemy_all", "spddown", 20, ""), (hit.type, hit.scope, hit.state, hit.percent, hit.state2));
        var both = magics["ps_imoto04_s"]; // hit enemy huge, friends atkup 20
        Assert.Equal(("enemy", "", "friend_all", "atkup", 20), (both.scope, both.state, both.scope2, both.state2, both.percent2));
        var sleep = magics["ps_toma03_s"]; // enemies sleep 100 8s
        Assert.Equal(("state_only", "sleep", 8f), (sleep.type, sleep.state, sleep.state_time));
        var cure = magics["ps_sorane01_s"]; // heal friends 20, awake
        Assert.Equal(("recover", 20, "味方全体:HP20%%回復"), (cure.type, cure.percent, cure.text));
        Assert.Equal((0, 0), (cure.pow, magics["ps_gen03_s"].pow)); // friends revival 50, regene 25
    }

    [Theory]
    [InlineData("cards.xml", "hit enemy strong", "hit enemy stronger", "\"enemy stronger\" is unknown; there are normal enemy")]
    [InlineData("cards.xml", "spddown 20", "slower 20", "state \"slower\" is unknown; there are spdup, spddown")]
    [InlineData("cards.xml", "myself atb_gauge 30", "myself maxhp 30", "\"maxhp\" does nothing in a skill; there are offense")]
    [InlineData("cards.xml", "id=\"sp_kai01\"", "id=\"sp_kay01\"", "id \"sp_kay01\" is unknown")]
    [InlineData("items.xml", "tokusei_rank=\"1\"", "tokusei_rank=\"low\"", "tokusei_rank needs a Int32, not \"low\"")]
    [InlineData("items.xml", "id=\"ev_stamp\"", "id=\"ev_feather\"", "the picture \"ev_feather\" is missing: draw it in tools/Builder/Art/Kit/Items.cs")]
    [InlineData("rules.xml", "\"new_text_system\"", "\"ps_nagi02_n\"", "there is a MstMagic \"ps_nagi02_n\" already")]
    [InlineData("rules.xml", "point=\"500\"", "points=\"500\"", "MstLvupUrank has no column \"points\", only mst_lvup_urank_id")]
    [InlineData("quests.xml", "id=\"q1_2\"", "id=\"q1_1\"", "has a quest \"q1_1\" already")]
    [InlineData("characters.xml", "</characters>", "</character>", "this is no XML: ")]
    [InlineData("quests.xml", "shizuku*2 / shizuku*3", "shizuko*2", "enemy \"shizuko\" is unknown; there are shizuku, ")]
    [InlineData("characters.xml", "shelters=\"shizuku", "shelters=\"shizuko", "shelters \"shizuko\" is unknown; there are shizuku, ")]
    [InlineData("characters.xml", "like=\"en_uo\"", "like=\"en_kaeri\"", "en_kaeri is itself like another: write like=\"en_shizuku\"")]
    [InlineData("characters.xml", "passive=\"pv_refill\"", "passive=\"pv_refil\"", "passive \"pv_refil\" is unknown; there are pv_school, ")]
    [InlineData("characters.xml", "flees=\"75\"", "flees=\"500\"", "flees needs a number from 0 to 100, not \"500\"")]
    [InlineData("characters.xml", "becomes=\"en_", "becomes=\"en_kujira2\" raid=\"en_", "en_kujira2 would become itself: name another enemy")]
    [InlineData("cards.xml", "becomes=\"fm_sumi\"", "becomes=\"fm_smui\"", "becomes \"fm_smui\" is unknown; there are fm_sumi")]
    [InlineData("cards.xml", "spddown 20\"", "spddown 20 8s now\"", "\"now\" is a word too many in \"spddown 20 8s now\"")]
    [InlineData("cards.xml", "myself agi 12\"", "myself agi 12 10s\"", "\"10s\" is a word too many in \"myself agi 12 10s\"")]
    [InlineData("characters.xml", " like=\"en_shizuku\" heart=\"white\"", " heart=\"white\"",
        "en_kaeri has no figure: cut one in tools/Builder/Figures/Creatures.cs")]
    [InlineData("characters.xml", "skill=\"お返し", "tells=\"お返し: 返す\" skill=\"お返し", "en_okaeshi has a skill, which tells of itself: it needs no \"tells\"")]
    [InlineData("characters.xml", "590 34 26 78", "590 34 26", "stats needs 4 numbers: HP, attack, defence, speed")]
    [InlineData("characters.xml", "<enemy", "<enmy", "<enmy> is unknown; there are hero, enemy, helper")]
    [InlineData("quests.xml", "level=\"5\"", "", "\"level\" is missing")]
    [InlineData("characters.xml", "sex=\"male\"", "sex=\"mael\"", "sex \"mael\" is unknown; there are female, male")]
    [InlineData("quests.xml", "shizuku*2 / shizuku*3", "shizuku*2 /", "a wave needs enemies: shizuku*2 / shizuku*3")]
    [InlineData("cards.xml", "myself decoy", "myself decoy 20", "\"20\" is a word too many in \"myself decoy 20\"")]
    [InlineData("cards.xml", "myself agi 12", "myself agi", "skill needs a number, not \"\"")]
    [InlineData("words.xml", "id=\"friend_magic\"", "id=\"freind_magic\"", "\"freind_magic\" is nobody whom the game knows")]
    [InlineData("words.xml", "id=\"sp_regene\"", "id=\"sp_regen\"", "\"sp_regen\" is no effect that the game knows")]
    [InlineData("words.xml", "for=\"trait\"", "for=\"triat\"", "for \"triat\" is unknown; there are skill, trait")]
    [InlineData("words.xml", " less=\"{0}の攻撃%d%%\"", "", "\"less\" is missing: gen lowers \"offense\"")]
    public void A_wrong_word_is_told_with_its_place_and_what_there_is(string file, string old, string faulty, string told)
    {
        Replace($"tables/{file}", old, faulty);
        var fault = Assert.Throws<ContentException>(() => Quests.Read(folder, TableMaker.Make(folder)));
        Assert.Matches($@"^content/tables/{file}:\d+: ", fault.Message);
        Assert.Contains(told, fault.Message);
    }

    [Fact]
    public void Clothes_that_no_card_brings_are_told_with_their_line()
    {
        Replace("cast/cards.xml", "who=\"gen\" outfit=\"02\"", "who=\"gen\"");
        Assert.Matches(@"^content/cast/outfits.xml:\d+: nobody can wear this: no card of gen ",
            Assert.Throws<ContentException>(() => TableMaker.Make(folder)).Message);
    }

    [Fact]
    public void An_effect_may_be_meant_for_somebody_by_name()
    {
        Replace("tables/words.xml", "<who id=\"friend_magic\"", "<who id=\"en_shizuku\" text=\"シズク\"/><who id=\"friend_magic\"");
        Replace("tables/cards.xml", "myself agi 12", "en_shizuku agi 12");
        var skill = TableMaker.Make(folder).All<MstSkill>().First(skill => skill.skill_scope1 == "en_shizuku");
        Assert.Equal("シズクの素早さ%d%%アップ", skill.text);
    }

    [Fact]
    public void An_enemy_without_a_voice_is_told_with_its_line()
    {
        Copy("content/sounds");
        Replace("sounds/voices.xml", "<singer name=\"en_uo\"", "<singer name=\"en_kani\"");
        var fault = Assert.Throws<ContentException>(() => new VoiceMaker().Jobs(folder).Count());
        Assert.Matches(@"^content/tables/characters.xml:\d+: en_uo has no voice", fault.Message);
    }

    /// <summary>In all files at once: who misspells one word in a row of each is told of each.</summary>
    [Fact]
    public void What_nobody_reads_is_refused_with_its_place_and_what_there_is()
    {
        (string File, string Known, string Misspelt)[] words =
        [
            ("art/banners.xml", "colour", "color"), ("cast/cards.xml", "things", "thing"), ("cast/lights.xml", "rim", "rimm"),
            ("cast/magics.xml", "grain", "grian"), ("cast/people.xml", "mouths", "mouth"), ("cast/poses.xml", "sway", "swai"),
            ("figures/moves.xml", "loop", "lop"), ("figures/wardrobe.xml", "wide", "wied"), ("replies/pupils.xml", "asking", "askign"),
            ("tables/cards.xml", "trait", "triat"), ("tables/characters.xml", "passive", "pasive"), ("tables/curves.xml", "opens", "open"),
            ("tables/words.xml", "fixed", "fixd"), ("texts/dialogs.xml", "button2", "buton2"), ("texts/topics.xml", "page", "pgae"),
        ];
        Copy("content");
        Assert.Empty(Unread());
        foreach (var (file, known, misspelt) in words)
            Replace(file, $" {known}=\"", $" {misspelt}=\"");
        Replace("tables/curves.xml", "</curves>", "<hitt id=\"enemy\"/></curves>");
        var told = Unread();
        Assert.Equal(words.Select(word => word.File).Order(), told.Select(fault => fault.File["content/".Length..]).Distinct());
        foreach (var (file, known, misspelt) in words)
            Assert.Contains(told, fault => fault.File.EndsWith(file) && fault.Line > 0
                && Regex.IsMatch(fault.Text, $"^nobody reads \"{misspelt}\"; this <.+> has .*\\b{known}\\b"));
        Assert.Contains(told, fault => fault.Text.StartsWith("nobody reads <hitt>; there are growth, hit, levels"));
    }

    [Theory]
    [InlineData("replies/events.xml", "limittime=\"90\"", "limit=\"90\"", "nobody reads \"limit\"; this <stage> has ")]
    [InlineData("replies/events.xml", "limittime=\"90\"", "limittime=\"90 5\"", "limittime needs a whole number, not \"90 5\"")]
    [InlineData("replies/events.xml", "rankings=\"kills\"", "rewards=\"gold\"", "nobody reads \"rewards\"; this <event> has ")]
    [InlineData("replies/events.xml", "mst_deck_rule_id=\"rule_couriers\"", "", "nobody reads \"total_rare_max\"; this <event> has ")]
    [InlineData("replies/events.xml", "type=\"cpevent\"", "type=\"cpevnt\"", "the type \"cpevnt\" leads nowhere")]
    [InlineData("replies/events.xml", "settle=\"kills\"", "settle=\"area\"", "settle \"area\" is unknown; there are quest, raid, kills")]
    [InlineData("replies/events.xml", "<stage id=\"t2\"", "<stage id=\"t22\"", "its banner starts the stage \"t2\": call its first stage so")]
    [InlineData("replies/exchanges.xml", "\"pr_gen\" limit", "\"pr_gen\" limti", "nobody reads \"limti\"; this <offer> has breaks, card_level, item, limit")]
    [InlineData("replies/events.xml", "<stage id=\"l1_1\"", "<talk point=\"0\"/><stage id=\"l1_1\"", "<talk> is unknown; there are stage, stages")]
    [InlineData("replies/events.xml", "<stage id=\"t2\"", "<talk point=\"0\"/><stage id=\"t2\"", "its talks need a \"point_mst_item_id\"")]
    [InlineData("replies/events.xml", "next=\"l1_2a l1_2b\"", "next=\"l1_1\"", "next \"l1_1\" is unknown; there are l1_2a, l1_2b, l1_3")]
    [InlineData("replies/events.xml", "boss=\"raid\"", "", "a raid needs boss=\"raid\"")]
    [InlineData("replies/events.xml", "raid_hp_max=\"100000\"", "", "\"raid_hp_max\" is missing, here and in <stages>")]
    [InlineData("replies/exchanges.xml", "price=\"30\"", "", "\"price\" is missing")]
    [InlineData("replies/exchanges.xml", "\"mt_mirror\"", "\"mt_sand*5\"", "flt_medal buys mt_sand already")]
    [InlineData("replies/events.xml", "\"story=t4_1\"", "\"story=hats\"", "script \"story=hats\" is unknown; there are story=t4_1, story=t4_2")]
    [InlineData("replies/events.xml", "hosts=\"imoto kanon\"", "hosts=\"imoto kanon nagi\"", "\"nagi\" is a word too many in \"imoto kanon nagi\"")]
    [InlineData("replies/events.xml", "<stage id=\"tr_gen\"", "<stage id=\"tr_nagi\" chara=\"nagi\" level=\"9\" waves=\"uo*1\"/><stage id=\"tr_gen\"",
        "the screen has room for 3 trainers: replace one of them")]
    [InlineData("replies/modes.xml", "event=\"c1\"", "event=\"k1\"", "event \"k1\" is unknown; there are c1, c2")]
    [InlineData("replies/pupils.xml", "id=\"203\"", "id=\"105\"", "id 105 is that of 音羽カノン: ")]
    [InlineData("replies/islanders.xml", "id=\"105\"", "id=\"1\"", "1 is the player, and ids begin after it: ")]
    [InlineData("cast/cards.xml", "at=\"262 410 1.42\"", "at=\"262 410 1.42 0 7\"", "\"7\" is a word too many in \"262 410 1.42 0 7\"")]
    [InlineData("cast/magics.xml", "id=\"ps_nagi04\"", "id=\"ps_nagi04\" cry=\"おはよう。\"", "nobody reads \"cry\"; this <special> has grain, id")]
    [InlineData("cast/magics.xml", "grain=\"icon_moon\"", "grain=\"icon_mon\"", "grain \"icon_mon\" is unknown; there are icon_album, ")]
    [InlineData("cast/people.xml", "laugh=giggle", "lauhg=giggle", "gestures \"lauhg\" is unknown; there are normal, smile, laugh")]
    [InlineData("cast/people.xml", "#f2fffd\"", "#f2fffd claer\"", "hair \"claer\" is unknown; there are clear")]
    [InlineData("cast/people.xml", "smile=grin", "smile=girn", "mouths \"girn\" is unknown; there are calm, smile")]
    [InlineData("cast/poses.xml", "curl over\"", "curl ovr\"", "\"ovr\" is unknown or one too many; there are side, behind, over, top")]
    [InlineData("cast/poses.xml", "head=\"18 0 -4\"", "head=\"18 0 -4 2\"", "\"2\" is a word too many in \"18 0 -4 2\"")]
    [InlineData("figures/moves.xml", "armR=\"34 22 -22\"", "armR=\"34 22 -22 7\"", "\"7\" is a word too many in \"34 22 -22 7\"")]
    [InlineData("tables/characters.xml", "heart=\"gold\"", "heart=\"golden\"", "heart \"golden\" is unknown; there are rose, white, gold, green, blue")]
    [InlineData("tables/cards.xml", "id=\"ps_nagi02\"", "id=\"ps_nagi02\" second=\"おそくなる\"", "nobody reads \"second\"; this <card> has ")]
    [InlineData("tables/cards.xml", "breaks=\"yes\"", "breaks=\"true\"", "breaks \"true\" is unknown; there are yes, no")]
    [InlineData("tables/quests.xml", "point=\"ev_starglass\"", "point=\"ev_stargrass\"", "point \"ev_stargrass\" is unknown; there are ")]
    [InlineData("cast/cards.xml", "</cards>", "<card id=\"ps_own01\" title=\"朝\" element=\"光\" rarity=\"R\" place=\"pier\" light=\"dawn\"/></cards>",
        "ps_own01 has no powers: add them to content/tables/cards.xml")]
    [InlineData("cast/cards.xml", "id=\"ps_kanon01\"", "id=\"ps_kanon01\" outfit=\"02\"", "move ps_kanon01 further down in content/tables/cards.xml")]
    [InlineData("replies/pupils.xml", "members=\"iori toma kanon nagi\"", "members=\"iori toma kanon nagi\" wears=\"ps_toma01 ps_toma02\"",
        "wears names two cards of toma")]
    [InlineData("replies/pupils.xml", "helpers=\"yoshino01\"", "helpers=\"sp_yoshino01\"", "helpers \"sp_yoshino01\" is unknown; there are yoshino01, ")]
    [InlineData("texts/dialogs_stamina.xml", "id=\"bp_recover_1\"", "id=\"battle_cont_0\"", "dialogs.xml has a dialog \"battle_cont_0\" already: rename")]
    [InlineData("texts/dialogs_errors.xml", "id=\"3001 3002\"", "id=\"3001 4001\"", "dialogs_errors.xml has a dialog \"4001\" already")]
    [InlineData("texts/dialogs.xml", "size=\"NB\"", "size=\"XL\"", "size \"XL\" is unknown; there are ")]
    [InlineData("texts/topics.xml", "area=\"area_pier\"", "area=\"area_peir\"", "area \"area_peir\" is unknown; there are area_pier")]
    [InlineData("texts/dialogs.xml", "所持共鳴石：{0:##0}", "所持共鳴石：{O:##0}", "text cannot be filled in: the place of a number reads like {0} or {0:##0}")]
    [InlineData("texts/tips.xml", "id=\"2\" text", "id=\"2\" txet", "\"text\" is missing")]
    [InlineData("sounds/voices.xml", "<line folder=\"home_voice\" name=\"nagi_head1\"", "<lnie folder=\"home_voice\" name=\"nagi_head1\"",
        "<lnie> is unknown; there are line")]
    public void What_would_do_nothing_in_its_place_is_refused(string file, string old, string faulty, string told)
    {
        Copy("content");
        Replace(file, old, faulty, most: 1);
        string fault;
        try
        {
            fault = Assert.Single(Unread()).ToString();
        }
        catch (ContentException thrown)
        {
            fault = thrown.Message;
        }
        Assert.Matches($@"^(.*/)?content/{file}:\d+: ", fault);
        Assert.Contains(told, fault);
    }

    [Fact]
    public void A_pupil_who_comes_between_the_others_leaves_them_their_ids_and_no_two_the_same_points()
    {
        Copy("content");
        var before = Ids(Made());
        const string Neighbour = "<pupil id=\"203\"", Newcomer = """
            <pupil name="転校生のアサヒ" members="kanon" level="8" card_level="4" rarity="N" points="99" worth="60" wins="320" says="ちりん。"/>
            """;
        Replace("replies/pupils.xml", Neighbour, Newcomer + Neighbour);
        string id = Told("\"id\" is missing");
        Replace("replies/pupils.xml", "<pupil name", "<pupil id=\"203\" name");
        Assert.Equal(id, Told("line \\d+ has a pupil \"203\" already"));
        Replace("replies/pupils.xml", "<pupil id=\"203\" name=\"転校生", $"<pupil id=\"{id}\" name=\"転校生");

        var made = Made();
        Assert.Equal(before.Append($"転校生のアサヒ {id}").Order(), Ids(made).Order());
        Assert.All(made["ranking"]!.Items, ranking => Assert.Distinct(ranking["points"]!.Items.Select(points => points.ToText())));

        // The free id that the answer to a wrong one names.
        string Told(string fault) => Regex.Match(
            Assert.Throws<ContentException>(Made).Message, $@"^content/replies/pupils.xml:\d+: {fault}: (\d+) is free$").Groups[1].Value;
        Json Made() => Json.Parse(new ReplyMaker().Jobs(folder).Single(job => job.Name == "api/server/pupils.json").Data)!;
        static List<string> Ids(Json made) => [.. made["pupil"]!.Items.Select(pupil => $"{pupil["person"]!.GetText("nickname")} {pupil.GetLong("id")}")];
    }

    /// <summary>Skills, cards, events and enemies come and go: the words for them stay.</summary>
    [Fact]
    public void What_no_row_needs_at_present_may_stay()
    {
        Copy("content");
        Replace("tables/characters.xml", "enemies offense -4", "friends offense 4");
        Replace("tables/cards.xml", "enemies offense -", "friends offense ");
        foreach (string file in new[] { "tables/quests.xml", "replies/events.xml" })
            foreach (string whale in new[] { "kujira2", "kujira" })
                Replace(file, whale, "kasa");
        Replace("replies/events.xml", "rankings=\"kills\"", "");
        Replace("cast/cards.xml", "rarity=\"UR\"", "rarity=\"SR\"");
        Assert.Empty(Unread());
    }

    List<Finding> Unread()
    {
        foreach (var maker in Makers.All<IMaker>())
            maker.Jobs(folder).Count();
        return [.. Row.Unread(folder)];
    }
}
