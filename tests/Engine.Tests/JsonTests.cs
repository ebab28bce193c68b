/*
 * Checks the JSON tree, the forgiving readers of JsonUtil and the mapping of JsonRecord between
 * JSON and plain classes. Most tests parse a text, change or question the nodes and compare the
 * text written back, which also fixes the order of members and the form of numbers. Invalid text
 * gives null from Json.Parse but an exception from JsonRecord.Fill.
 */
namespace GlassTide.Tests;

public class JsonTests
{
    /// <summary>
    /// Whole numbers keep all their digits: 9007199254740993 is 2^53 + 1, which a double cannot
    /// hold. Numbers such as 1e3 and 2.0 come back as 1000 and 2, and of two members with one name
    /// the later value wins. Text after the end, single quotes and half a surrogate pair make the
    /// whole text invalid.
    /// </summary>
    [Theory]
    [InlineData("""{"b":1,"a":[1.5,"\u3042",null,true,{}],"c":{"d":""}}""", """{"b":1,"a":[1.5,"あ",null,true,{}],"c":{"d":""}}""")]
    [InlineData("[9223372036854775807,-9007199254740993,1e3,2.0,1e17]", "[9223372036854775807,-9007199254740993,1000,2,100000000000000000]")]
    [InlineData(""" {"a":1,"a":2} """, """{"a":2}""")]
    [InlineData("", null)]
    [InlineData("{\"a\":1", null)]
    [InlineData("{} x", null)]
    [InlineData("{'a':1}", null)]
    [InlineData("\"\\ud83d\"", null)]
    [InlineData(null, null)]
    public void Text_comes_back_as_it_was_or_is_null(string? text, string? expected) => Assert.Equal(expected, Json.Parse(text)?.ToText());

    [Fact]
    public void Too_deep_a_text_is_invalid_and_a_node_inside_itself_is_an_error()
    {
        // Nesting of this depth must be turned down by a limit, because a stack overflow would end
        // the whole test process.
        Assert.Null(Json.Parse(new string('[', 100_000) + new string(']', 100_000)));
        var loop = new Json();
        loop["self"] = loop;
        Assert.Throws<InvalidOperationException>(() => loop.ToText());
    }

    [Fact]
    public void Absent_members_and_other_kinds_answer_defaults()
    {
        var json = Json.Parse("""{"text":"x","number":2.9,"flag":true,"object":{},"array":[],"nothing":null}""")!;
        // Each getter is asked for each key, so it must answer for its own kind and give its
        // default for all others. GetLong cuts 2.9 down to 2, and NaN stands for a number that is
        // not there.
        foreach (string key in json.Keys.Append("absent"))
        {
            Assert.Equal(key == "text" ? "x" : "", json.GetText(key));
            Assert.Equal(key == "number" ? 2.9 : double.NaN, json.GetNumber(key));
            Assert.Equal(key == "number" ? 2 : 0, json.GetLong(key));
            Assert.Equal(key == "flag", json.GetBool(key));
            Assert.Equal(key == "object", json.GetObject(key) != null);
            Assert.Equal(key == "array", json.GetArray(key) != null);
        }
        // A member that is null in the text is a node of its own kind; only an absent member gives
        // a null reference.
        Assert.Equal(JsonKind.Null, json["nothing"]!.Kind);
        Assert.Null(json["absent"]);
    }

    [Fact]
    public void A_node_in_two_parents_is_one_node_and_a_copy_is_another()
    {
        var shared = new Json { ["id"] = 1, ["list"] = Json.Array(1, "two") };
        var parents = new Json { ["a"] = shared, ["b"] = shared };
        // The copy is taken before the changes below and must show none of them, down to the inner
        // list.
        var copy = parents.Copy();
        var kept = shared["list"]!;
        kept.Add(3);
        parents["a"]!["id"] = "new";
        Assert.Equal("""{"a":{"id":"new","list":[1,"two",3]},"b":{"id":"new","list":[1,"two",3]}}""", parents.ToText());
        shared.Clear();
        Assert.Equal("""{"a":{},"b":{}}""", parents.ToText());
        // Clearing the parent only lets go of its members; the list held from outside keeps its
        // three items.
        Assert.Equal(3, kept.Count);
        Assert.Equal("""{"a":{"id":1,"list":[1,"two"]},"b":{"id":1,"list":[1,"two"]}}""", copy.ToText());
    }

    [Fact]
    public void Members_keep_their_place_when_replaced_and_go_when_removed()
    {
        var json = new Json();
        for (int i = 0; i < 100; i++)
            json["k" + i] = i;
        json["k0"] = "first";
        Assert.True(json.Remove("k1"));
        Assert.False(json.Remove("k1"));
        Assert.Equal(["k0", "k2", "k3"], json.Keys.Take(3));
        Assert.Equal("first", json.Items[0].Text);
        // Removing k1 moves the later members up by one, and looking them up by name must still
        // hit the right one.
        Assert.Equal(99, json.GetLong("k99"));
    }

    [Theory] // value; int, double, text, forced text, flag; the defaults are -1, -1, "?" and the opposite of what a flag says
    [InlineData("\"12\"", 12, 12, "12", "12", null)]
    [InlineData("\"12.5\"", -1, 12.5, "12.5", "12.5", null)]
    [InlineData("-12.9", -12, -12.9, "?", "-12.9", true)]
    [InlineData("5000000000", int.MaxValue, 5e9, "?", "5000000000", true)]
    [InlineData("0", 0, 0, "?", "0", false)]
    [InlineData("true", -1, -1, "?", "true", true)]
    [InlineData("\"False\"", -1, -1, "False", "False", false)]
    [InlineData("\"\"", -1, -1, "?", "?", null)]
    [InlineData("\"\\\\u3042!\"", -1, -1, "あ!", "あ!", null)]
    [InlineData("null", -1, -1, "?", "null", null)]
    [InlineData("[1]", -1, -1, "?", "[1]", null)]
    public void Loose_replies_are_read_with_defaults(string value, int whole, double number, string text, string forced, bool? flag)
    {
        var json = Json.Parse($$"""{"v":{{value}}}""");
        // Numbers are cut towards zero and held within the range of int: -12.9 gives -12 and
        // 5000000000 gives int.MaxValue. A text counts only if it is a whole number itself, so
        // "12.5" gives the default.
        Assert.Equal(whole, JsonUtil.GetInt(json, "v", -1));
        Assert.Equal(number, JsonUtil.GetDouble(json, "v", -1));
        // An empty text counts as absent, and an escape that is still spelled out after parsing is
        // decoded here.
        Assert.Equal(text, JsonUtil.GetString(json, "v", "?"));
        Assert.Equal(forced, JsonUtil.GetStringForce(json, "v", "?"));
        // Asking with both defaults tells a real answer from a default: where flag is null, each
        // call must return what it was given.
        Assert.Equal(flag ?? true, JsonUtil.GetBoolean(json, "v", true));
        Assert.Equal(flag ?? false, JsonUtil.GetBoolean(json, "v", false));
        Assert.Equal(7, JsonUtil.GetInt(json, "absent", 7));
    }

    class Reply
    {
        public int status_code = 3;
        public string? error_mes;
    }

    class Cards : Reply
    {
        public Card[]? cards;
        public string[] tags = ["old"];
        public float rate;
        public long id;
        public DayOfWeek day;
        public Card best = new();
    }

    class Card
    {
        public string? name;
        public bool isNew;
    }

    [Fact]
    public void Records_take_the_fields_that_are_there_and_write_them_all()
    {
        // Members without a field are passed over, and fields without a member keep what their
        // initializer set, here tags and status_code.
        var record = JsonRecord.Read<Cards>(Json.Parse("""{"cards":[{"name":"凪","isNew":true},{"x":1}],"id":9007199254740993,"unknown":{}}""")!);
        Assert.Equal("凪", record.cards![0].name);
        Assert.Equal(["old"], record.tags);
        Assert.Equal(3, record.status_code);
        // Fill changes only what the text names. A null for tags leaves the old array, and best
        // gets its flag while its name stays null.
        JsonRecord.Fill(record, """{"rate":0.1,"day":2,"best":{"isNew":true},"tags":null}""");
        record.cards = null;
        // Every field is written, those of the base class first: null texts as "", null arrays as
        // [], the enum as its number and the float in its short form 0.1.
        Assert.Equal("""{"status_code":3,"error_mes":"","cards":[],"tags":["old"],"rate":0.1,"id":9007199254740993,"day":2,"best":{"name":"","isNew":true}}""",
            JsonRecord.ToJson(record).ToText());
        Assert.Throws<ArgumentException>(() => JsonRecord.Fill(new Cards(), "{oops"));
    }
}
