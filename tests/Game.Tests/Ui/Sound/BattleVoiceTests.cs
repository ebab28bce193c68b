namespace GlassTide.Tests;

public class BattleVoiceTests : SoundTest
{
    const string Nagi = "Voice_nagi";

    readonly BattleVoiceSet voices;

    public BattleVoiceTests() => voices = new SceneObject("Voices").Add<BattleVoiceSet>();

    [Fact]
    public void A_line_is_the_one_asked_for_or_any_of_its_kind()
    {
        Load(Nagi);
        string Say(string kind, int index)
        {
            string? id = voices.Play(Nagi, kind, index);
            string bank = VOXEMan.GetPlayInfo(id)?.rid ?? "";
            VOXEMan.Stop(id);
            return bank;
        }
        string Many(string kind, int index) => string.Join(' ', Enumerable.Range(0, 40).Select(_ => Say(kind, index)).Distinct().Order());
        Assert.Equal("nagi/link2", Many("Link", 1));
        Assert.Equal("nagi/attack1 nagi/attack2", Many("Attack", -1));
        Assert.Equal("nagi/attack1 nagi/attack2", Many("Attack", 7));
        Assert.Equal(("nagi/damage", "nagi/damageL", ""), (Many("Damage", -1), Many("Critical", -1), Say("Song", 0)));
        VOXEMan.voiceSwitch = 0;
        Assert.Equal("", Say("Start", 0));
    }

    [Fact]
    public void Every_load_calls_back_and_nothing_stays_behind()
    {
        int banks = VOXEMan.entries.Count;
        Load(Nagi, Nagi, "Voice_toma", "", "Voice_nobody", "ps_nagi01_s");
        ExpectLog("nobody");
        Load(Nagi);
        Assert.Equal([Nagi, "Voice_toma"], voices.GetDataNames());
        voices.Remove(Nagi);
        Assert.Equal("", voices.Play(Nagi, "Start", 0));
        voices.DestroyNow();
        Step(2);
        Assert.Equal(banks, VOXEMan.entries.Count);
        Assert.Null(AssetBundleMan.s_inst!.FindAsset(Nagi));
    }

    void Load(params string[] names)
    {
        int open = names.Length;
        foreach (string name in names)
            voices.StartTask(voices.LoadCor(name, () => open--, 100));
        Player.StepUntil(() => open == 0);
    }
}
