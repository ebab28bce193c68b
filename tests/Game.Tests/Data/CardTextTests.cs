/*
 * Checks the Japanese descriptions made for magics, skills, traits and passives. Text fills the
 * tables with one magic, one transformation and two characters, then asks GetMagicText for the
 * whole description. The steps behind such texts are also tested alone: ReformedText takes out
 * fixed figures, AddSeconds puts in durations, GetCardMagicReformedLongText breaks long lines and
 * GetCardMagicFormatedText fills marks. Tables are replaced by each call, so a test reads them
 * before it asks.
 */
using static GlassTide.PersonalityInfo;

namespace GlassTide.Tests;

public class CardTextTests
{
    /// <summary>The text of a magic with power 300 on a card of level 4.</summary>
    static string Text(string row, string others = "", PersonalityInfo.Magic? slot = null)
    {
        // A further row in others has to bring its own leading comma. The "beast" lasts 10 seconds
        // plus 0.5 for each of the three levels above the first, which is the 11.5 the expected
        // texts show.
        Tables.Read(
            ("mst_magic_array", $$"""{"mst_magic_id":"m",{{row}}}{{others}}"""),
            ("mst_metamor_array", """{"mst_metamor_id":"beast","metamor_time":10,"metamor_grow_time":0.5}"""),
            ("mst_chara_array", """{"mst_chara_id":"ren","name":"水無瀬 蓮"},{"mst_chara_id":"mio","name":"汐見 澪","shortName":"澪"}"""));
        return GetMagicText(MagicInfo.Find("m")!, "300", slot, 4);
    }

    /// <summary>
    /// Raised speed of 20 is told as 60 and a gauge of 10 as 30, but lowered speed stays 20. A row
    /// without state_time gets 12.5 seconds, and -1 means until the wave ends. Poison without an
    /// interval hits every 3 seconds, so 12.5 / 3 gives at most 4 times. In scopes, the short name
    /// goes before the full one, elements are joined behind the other words, and an unknown name
    /// like "nobody" is left out. An unknown transformation adds nothing, and scope "none" empties
    /// the whole text.
    /// </summary>
    [Theory]
    [InlineData(""" "type":"attack","scope":"enemy" """, "敵単体:攻撃")]
    [InlineData(""" "type":"recover","scope":"friend_all" """, "味方全体:HP回復")]
    [InlineData(""" "scope":"enemy","state":"spddown","percent":20,"state_time":10 """, "敵単体:攻撃＋素早さ20ダウン(10秒)")]
    [InlineData(""" "type":"recover","scope":"friend","state":"spdup","percent":20 """, "味方単体:特殊　素早さ60アップ(12.5秒)")]
    [InlineData(""" "scope":"enemy","state":"stop","state_time":-1 """, "敵単体:攻撃＋停止(WAVE中)")]
    [InlineData(""" "scope":"enemy","state":"poison" """, "敵単体:攻撃＋3秒毎ATK分ダメージ(最大4回)")]
    [InlineData(""" "scope":"friend","state":"regene","state_time":-1,"state_interval":1.5 """, "味方単体:攻撃＋1.5秒毎にHP回復(WAVE中)")]
    [InlineData(""" "scope":"myself","state":"trance","percent":80,"state_scope":"element_light" """, "「光」属性の直前の必殺技を80%再現")]
    [InlineData(""" "scope":"enemy_all","state":"nowhpset","percent":30,"state_scope":"element_light" """, "敵「光」属性:攻撃＋残りHP 30 %減少")]
    [InlineData(""" "scope":"enemy","state":"death","percent":5,"state_scope":"element_magic,sex_female,element_light" """,
        "敵単体:攻撃＋女性,「魔」「光」属性:即死5%")]
    [InlineData(""" "scope":"friend","state":"awake","state_scope":"mio,ren,nobody" """, "味方単体:攻撃＋澪,水無瀬 蓮:睡眠状態を解除")]
    [InlineData(""" "scope":"myself","type":"state_only","mst_metamor_id":"beast" """, "変身(11.5秒)&br;＋自身:特殊")]
    [InlineData(""" "scope":"myself","type":"state_only","mst_metamor_id":"lost" """, "自身:特殊")]
    [InlineData(""" "scope":"none","state":"stop" """, "")]
    [InlineData(""" "scope":"enemy","state":"awake","scope2":"myself","state2":"defup","percent2":15,"state_time2":8 """,
        "敵単体:攻撃＋睡眠状態を解除。&br;自身:特殊　ダメージ15%軽減(8秒)")]
    [InlineData(""" "type":"state_only","scope":"friend_all","state":"drainsp","percent":10,"state_time":8 """,
        "味方全体:特殊&br;ダメージ吸収(8秒)。吸収時必殺技ゲージ 30 アップ")]
    public void A_magic_tells_what_it_does(string row, string text) => Assert.Equal(text, Text(row));

    /// <summary>
    /// The first mark takes the 20 percent and %s the 8 seconds, while a doubled percent sign
    /// becomes a single one. Behind "&amp;nc;", which is cut off, %s stays as written even without
    /// a synchro slot.
    /// </summary>
    [Theory]
    [InlineData("敵の素早さ%d%%ダウン(%s秒)", "敵の素早さ20%ダウン(8秒)", "敵の素早さ20%ダウン(%s秒)")]
    [InlineData("&nc;%d%%、%s", "20%、%s", "20%、%s")]
    public void New_tables_have_marks_for_the_figures(string master, string text, string synchroText)
    {
        string row = $""" "scope":"enemy","state":"spddown","percent":20,"state_time":8,"text":"{master}" """;
        // The mere presence of a row with this id switches to texts with marks. Without it the
        // same magic is treated as one of the old tables.
        const string IsNew = """,{"mst_magic_id":"new_text_system"}""";
        Assert.Equal(text, Text(row, IsNew));
        // In a synchro slot the duration is not filled in, so %s stays.
        Assert.Equal(synchroText, Text(row, IsNew, new() { m_isSynchro = true }));
    }

    /// <summary>
    /// The old text's own "10秒間" goes, and the 8 seconds of the row are put at the end of the speed
    /// phrase. The transformation gets its 11.5 seconds in the same way, in place of "一定時間".
    /// </summary>
    [Theory]
    [InlineData("一定時間変身&br;敵の素早さ%dダウン。10秒間続く", "変身(11.5秒)&br;敵の素早さ20ダウン(8秒)。続く")]
    [InlineData("敵の素早さ%dダウン", "敵の素早さ20ダウン(8秒)")]
    public void Old_tables_get_the_figures_where_they_fit(string master, string text) => Assert.Equal(text,
        Text($""" "scope":"enemy","state":"spddown","percent":20,"state_time":8,"mst_metamor_id":"beast","text":"{master}" """));

    /// <summary>
    /// A given interval replaces the old one, so "5秒毎" turns into "2秒毎" and the count in brackets
    /// goes with it. "一定時間" is dropped before "弱体" but stays before "停止", where the words are left
    /// untouched.
    /// </summary>
    [Theory]
    [InlineData("素早さ20%アップ10秒", "", "素早さ20%アップ")]
    [InlineData("5秒毎にHP回復(最大4回)", "2", "2秒毎にHP回復")]
    [InlineData("一定時間ごとに回復、12.5秒間停止", "3", "3秒毎に回復、停止")]
    [InlineData("一定時間弱体", "", "弱体")]
    [InlineData("一定時間停止、威力20", "", "一定時間停止、威力20")]
    public void Fixed_figures_of_old_texts_make_way(string old, string interval, string text) =>
        Assert.Equal(text, ReformedText(old, interval));

    /// <summary>
    /// The figures go before the first "。" or "&amp;br;", or to the very end if there is neither.
    /// The count is dropped where "。" ends the sentence, and kept before "&amp;br;" even when there
    /// are no seconds.
    /// </summary>
    [Theory]
    [InlineData("停止", "10", "5", "停止(10秒)(最大5回)")]
    [InlineData("停止。回復", "10", "5", "停止(10秒)。回復")]
    [InlineData("停止&br;回復", "", "5", "停止(最大5回)&br;回復")]
    [InlineData("停止", "-1", "", "停止(WAVE中)")]
    public void Durations_end_the_first_sentence(string old, string seconds, string count, string text) =>
        Assert.Equal(text, AddSeconds(old, seconds, count));

    [Theory]
    [InlineData(29, "特殊", false)]
    [InlineData(30, "特殊", true)]
    [InlineData(30, "攻撃", false)]
    public void Long_texts_break_after_the_word_for_their_kind(int length, string kind, bool breaks)
    {
        // The opening words with their blank are six characters, so the whole text is exactly as
        // long as the case says. A break replaces that blank, from 30 characters on, and only if
        // the kind occurs in the text.
        string end = new('字', length - 6), text = "自身:特殊 " + end;
        Assert.Equal(breaks ? "自身:特殊&br;" + end : text, GetCardMagicReformedLongText(text, kind, new() { Seconds = "10" }));
    }

    /// <summary>
    /// With one value for two marks, the second mark is removed. With no values at all the text
    /// comes back as it was, doubled percent signs included.
    /// </summary>
    [Theory]
    [InlineData("%d%%と%d", "5", "5%と")]
    [InlineData("%d%%", null, "%d%%")]
    public void Marks_without_a_value_go_if_any_has_one(string master, string? value, string text) =>
        Assert.Equal(text, GetCardMagicFormatedText(master, value == null ? [] : [value]));

    /// <summary>
    /// At level 3 growth has worked twice: 20 × (1 + 2 × 0.5) = 40. The 9 is never shown, because
    /// the second effect has no type, and its mark goes.
    /// </summary>
    [Theory]
    [InlineData("攻撃%d%%と%d", "攻撃40%と")]
    [InlineData("100%%の力", "100%の力")]
    public void Skills_tell_their_figures_at_a_level(string master, string text)
    {
        Tables.Read(("mst_skill_array", $$"""
            {"mst_skill_id":"s","text":"{{master}}","skill_type1":"offense","skill_percent1":20,"grow_rate1":50,"skill_percent2":9}
            """));
        Assert.Equal(text, GetCardSkilFomatedText("s", 3));
        Assert.Equal("", GetCardSkilFomatedText("missing", 3));
    }

    /// <summary>
    /// Two steps of 10% raise 20 to 24. The second %d in the first text finds no figure and goes;
    /// in the second text, whose type is empty, only the percent sign is left.
    /// </summary>
    [Theory]
    [InlineData(1, "攻撃24%")]
    [InlineData(2, "%")]
    public void Traits_tell_one_figure_for_each_effect(int no, string text) => Assert.Equal(text, GetCardTokuseiFomatedText(Json.Parse("""
        {"tokusei_type1":"offense","tokusei_percent1":20,"grow_rate1":10,"tokusei_text1":"攻撃%d%%%d",
         "tokusei_type2":"","tokusei_text2":"%d%%"}
        """), no, 5, 3));

    /// <summary>
    /// For poison %k tells a count instead of seconds: 10 / 2 = 5 times. An interval of 0 counts as
    /// 3, so 10 / 3 gives 3 times. A time of 0 becomes 12.5 seconds, and -1 replaces the whole
    /// bracket and removes any further %k.
    /// </summary>
    [Theory]
    [InlineData("atkup", 10, 2, "%v%%:%k秒、%i秒毎", "15%:10秒、2秒毎")]
    [InlineData("poison", 10, 2, "%k回、%i秒毎", "5回、2秒毎")]
    [InlineData("poison", 10, 0, "%k回、%i秒毎", "3回、3秒毎")]
    [InlineData("atkup", 0, 0, "攻撃（%k秒）", "攻撃（12.5秒）")]
    [InlineData("atkup", -1, 0, "攻撃（%k秒）%k", "攻撃（WAVE中継続）")]
    public void Passives_tell_how_long_they_last(string type, float keepTime, float interval, string master, string text) =>
        Assert.Equal(text, GetCardPassiveFormattedText(
            new Json { ["type"] = type, ["value"] = 15, ["keeptime"] = keepTime, ["interval"] = interval, ["text"] = master }));
}
