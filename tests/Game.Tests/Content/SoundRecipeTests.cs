using System.Xml.Linq;
using GlassTide.Builder;

namespace GlassTide.Tests;

public sealed class SoundRecipeTests
{
    const string Piece = """
        <music tempo="240" beats="4" hall="0.5">
          <part name="lead" plays="glass"/>
          <part name="bass" plays="upright" low="e2" high="e3"/>
          <section name="A" chords="Dmaj7 | G/B">
            <lead>a4:1 d5 e5 f#5 | d5:4</lead>
            <bass figure="r . f n"/>
          </section>
          <play>A</play>
        </music>
        """;

    [Fact]
    public void A_piece_becomes_a_loop_of_whole_bars()
    {
        var recording = Music.Record(XElement.Parse(Piece), Instruments());
        Assert.Equal(2.0, (recording.LoopEnd - recording.LoopStart) / (double)Tape.Rate, 4);
        var sound = SoundBank.Read("piece", SoundBank.Write([recording.Store("piece")]))!.Sounds[0];
        Assert.Equal(2.0, (sound.LoopEnd - sound.LoopStart) / (double)sound.Rate, 4);

        var torn = new Tape(Tape.Rate * 2);
        torn.Left.AsSpan(0, Tape.Rate).Fill(0.5f);
        Assert.Contains("seam", Assert.Throws<ContentException>(() => Recording.Loop(torn, 0, Tape.Rate)).Message);
    }

    /// <summary>The standard's own examples: a sine of 997 Hz counts as loud as its peak, and pauses count for nothing.</summary>
    [Fact]
    public void Loudness_and_peaks_are_those_of_the_standard()
    {
        var tape = new Tape(Tape.Rate * 10);
        for (int i = 0; i < Tape.Rate * 5; i++)
            tape.Left[i] = tape.Right[i] = (float)(0.1 * Math.Sin(Math.Tau * 997 * i / Tape.Rate));
        Assert.Equal(-20, Loudness.Programme(tape), 0.2);

        // Every sample lies beside the crest of this wave.
        for (int i = 0; i < tape.Length; i++)
            tape.Left[i] = (float)(0.5 * Math.Sin(Math.PI / 2 * (i + 0.5)));
        Assert.Equal(-9, 20 * Math.Log10(tape.Peak()), 0.1);
        Assert.Equal(-6, Loudness.TruePeak(tape), 0.2);
    }

    [Theory]
    [InlineData("d5:4", "d5:3", "\"lead\" lasts 7 beats; its section has 8")]
    [InlineData("f#5 |", "f#5 a5 |", "bar 1 of \"lead\" ends after 5 beats instead of 4")]
    [InlineData("G/B", "Gmej7", "\"Gmej7\" is no chord that is known")]
    [InlineData("r . f n", "r . q n", "'q' is no tone of a figure")]
    [InlineData("plays=\"glass\"", "plays=\"gless\"", "there is no instrument \"gless\"; did you mean \"glass\"")]
    [InlineData("figure=\"r . f n\"", "doubles=\"led\"", "\"led\" has no notes in this section")]
    [InlineData("<bass figure", "<base figure", "nobody is called \"base\"; did you mean \"bass\"")]
    [InlineData("chords=", "lenght=\"2\" chords=", "<section> has no \"lenght\", only name, like")]
    public void A_wrong_note_is_told_with_its_place(string right, string wrong, string fault)
    {
        string text = Piece.Replace(right, wrong).Replace("</bass>", "</base>");
        var thrown = Assert.Throws<ContentException>(() => Music.Record(XDocument.Parse(text, LoadOptions.SetLineInfo).Root!, Instruments()));
        Assert.Contains(fault, thrown.Message);
    }

    [Fact]
    public void Everything_that_the_game_plays_by_name_has_a_recipe()
    {
        string[] asked =
        [
            .. Names("sounds/system_se/", "com_chancetime com_chara_in com_chara_out com_dekopin com_deremode com_ex com_nadenade com_text_next sys_cancel "
                + "sys_choice sys_levelup_chara sys_levelup_player sys_meter_up sys_meter_up.noloop sys_ok sys_return sys_window_close sys_window_open"),
            .. Names("sounds/bgm/", "battle battle_boss battle_boss_last battle_choice battle_event01 battle_event02 battle_lose battle_old battle_result "
                + "battle_win_result commu commu_choice commu_crisis commu_date commu_kanashimi commu_otituki commu_serious "
                + "deck_choice ending gacha mypage title"),
            .. Names("sounds/system_se/", "gacha_get_normal gacha_get_rare sys_cardget_back team_card_kyouka1 team_card_kyouka2 team_card_kyoukasuccess01 "
                + "team_card_kyoukasuccess02 team_card_kyoukasuccess03 team_card_levelup team_card_sell"),
            .. Names("sounds/battle/bt_", "ashioto atb_full attack attacklink01 battle_lose battle_start battle_win continue_again continue_quit dead_boss "
                + "dead_normal dead_runaway get_card get_spmeter henshin_a henshin_a02 result_bonusitem result_medal result_window_open skill_damage "
                + "skill_down skill_hpup skill_reflection02 skill_reflection03 skill_revive skill_up spattack spmax target"),
            .. Names("sounds/battle/", "spattack_fail"),
            .. Names("sounds/story/", "002_c006 sys_sorane_loading sorane_attack_sp02 002_c002 002_c021 002_c025 002_c026 002_c010 sorane_start "
                + "wave gull horn bell step cloth tea lamp rag song"),
        ];
        var made = new SoundMaker().Jobs(Top()).Concat(new VoiceMaker().Jobs(Top())).SelectMany(job => job.Results).ToHashSet();
        Assert.Empty(asked.Except(made));
    }

    static IEnumerable<string> Names(string folder, string names) => names.Split(' ').Select(name => folder + name + SoundBank.Ending);

    static Orchestra Instruments() => new(Path.Combine(Top(), "content/sounds/instruments.xml"));

    static string Top() => Path.GetFullPath(Path.Combine(Folders.Program, "..", ".."));
}
