/*
 * Loads sound banks through the components that a screen carries, and checks which type each bank
 * gets and how long it stays in the manager's entries. Entry and its coroutine variants load
 * asynchronously and report through a callback, so the tests step the game until that has come
 * before they look at entries.
 */
using static GlassTide.VOXEMan;

namespace GlassTide.Tests;

public class BankSetTests : SoundTest
{
    const string Music = "sounds/bgm/battle_lose";

    /// <summary>
    /// In the plain variant "VOICE" covers only the first bank and the others become ETC. In the
    /// system variant a single "BGM" covers all three, and an empty list falls back to the SE that
    /// is passed in.
    /// </summary>
    [Theory]
    [InlineData(false, "VOICE", "VOICE ETC ETC")]
    [InlineData(true, "BGM", "BGM BGM BGM")]
    [InlineData(true, "", "SE SE SE")]
    public void Banks_take_their_types_by_position(bool isSystem, string listed, string types)
    {
        var set = Make($"""<SoundZMBSet zmb="tea bell" zmb_stream="sounds/none {Music}"/><SoundZMBTypeSet zmbwt="{listed}"/>""").Get<SoundZMBTypeSet>()!;
        bool isDone = false;
        set.StartTask(isSystem ? set.EntryCorSysZMB(() => isDone = true, soundType.SE) : set.EntryCor(() => isDone = true));
        Player.StepUntil(() => isDone);
        // The missing stream is logged and leaves no gap in the list, so later banks move up by
        // one position.
        Assert.Equal(["tea", "bell", Music], set.lstID);
        Assert.Equal(types, string.Join(' ', set.lstID.Select(id => entries[id!].m_Type)));
        ExpectLog("\"sounds/none\" is silent");
    }

    [Fact]
    public void What_two_screens_share_goes_with_the_second()
    {
        var screens = new List<SceneObject>();
        for (int i = 0; i < 2; i++)
        {
            screens.Add(Make($"""<SoundZMBSet zmb="tea" zmb_stream="{Music}"/>"""));
            int calls = 0;
            screens[i].Get<SoundZMBSet>()!.Entry(() => calls++);
            Player.StepUntil(() => calls == 1);
            // The banks are already loaded, so this callback comes within the call itself, without
            // a step.
            screens[i].Get<SoundZMBSet>()!.Entry(() => calls++);
            Assert.Equal(2, calls);
        }
        screens[0].DestroyNow();
        Assert.True(entries.ContainsKey("tea") && entries.ContainsKey(Music));
        screens[1].DestroyNow();
        Assert.False(entries.ContainsKey("tea") || entries.ContainsKey(Music));
    }

    [Fact]
    public void A_screen_gets_its_music_also_while_the_story_before_it_is_playing_that()
    {
        string? story = PlayBGMDirect(Music);
        Player.StepUntil(() => GetPlayInfo(story)?.sid != null);
        bool isDone = false;
        Make($"""<SoundZMBSet zmb_stream="{Music}"/>""").Get<SoundZMBSet>()!.Entry(() => isDone = true);
        Player.StepUntil(() => isDone);
        // The story's music is ended by the loading, which leaves the screen free to start the
        // same piece under its own id.
        Assert.False(IsExist(story));
        string? own = PlayBGM(Music);
        Player.StepUntil(() => GetPlayInfo(own)?.sid != null);
    }
}
