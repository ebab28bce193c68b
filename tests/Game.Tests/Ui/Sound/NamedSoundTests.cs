/*
 * Checks that sound names used in code, tables and recipes lead to content that exists and has the
 * right kind. The first test looks only at banks registered at the start, the second plays each
 * built file by its path, and the third loads the voice of each costume and asks for its kinds of
 * line. Sounds are stopped after each round so that none carries over into the next.
 */
using System.Xml.Linq;
using static GlassTide.VOXEMan;

namespace GlassTide.Tests;

/// <summary>Follows the names that the game plays through the manager to the built content.</summary>
public class NamedSoundTests : SoundTest
{
    [Fact]
    public void What_any_screen_may_ask_for_is_there_from_the_start_as_an_effect_that_ends()
    {
        string[] banks =
        [
            .. SoundListData.SoundDic.Values.Select(sound => sound.zmb), "com_dekopin", "com_nadenade", "com_chara_in", "com_chara_out", "sys_start",
            .. Enum.GetNames<UIButtonZMB.ZMB_System_Names>(), .. Enum.GetNames<TWCSoundCtrl.DataSet.ZMBNames>(),
        ];
        // The lookup by name throws for a bank that is absent, so this also proves that each one
        // is registered.
        Assert.All(banks, bank => Assert.Equal((soundType.SE, false), (entries[bank].m_Type, entries[bank].m_isLoop)));
        // The first name of the enum is left out because it has no entry in the dictionary; each
        // of the others needs one.
        Assert.Equal(Enum.GetNames<SndIDs>()[1..], SoundListData.SoundDic.Keys);
    }

    [Fact]
    public void Every_file_streams_and_follows_the_switch_of_its_kind()
    {
        string recipes = Path.Combine(Folders.Program, "..", "..", "content", "sounds", "effects");
        // Collects names in the form sounds/folder/name, the same form to which the file paths are
        // cut below, so that the two can be compared.
        var effects = Directory.GetFiles(recipes).Select(file => XElement.Load(FileAddress.Of(file))).SelectMany(file => file.Elements("sound"))
            .Select(sound => $"sounds/{sound.Parent!.Attribute("folder")!.Value}/{sound.Attribute("name")!.Value}").ToHashSet();
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Folders.Program, "sounds"), "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(Folders.Program, file).Replace('\\', '/')[..^SoundBank.Ending.Length];
            bool isMusic = name.StartsWith("sounds/bgm/", StringComparison.Ordinal);
            // For anything but music, a file must count as an effect exactly when the recipes list
            // it. Either mismatch fails: an effect taken for a voice, or a voice taken for an
            // effect.
            Assert.True(isMusic || isSequencePlaySE(name) == effects.Contains(name), $"{name} follows the wrong switch: see sound_service.xml");
            // Cut-ins name their sounds without folders.
            if (name.StartsWith("sounds/battle/", StringComparison.Ordinal))
                Assert.True(isSequencePlaySE(GetIDStr(name)), $"{name} would be a voice in a cut-in: see sound_service.xml");
            Voices.Clear();
            AwaitStart(isMusic ? PlayBGMDirect(name) : PlayStreamDirect(name, soundType.ETC));
            Assert.Single(Voices);
            StopAllSound(0);
        }
    }

    [Fact]
    public void Every_costume_has_a_line_of_every_kind_that_is_heard()
    {
        BuiltTables.Load();
        var voices = new SceneObject("Voices").Add<BattleVoiceSet>();
        // An empty table would let the loop pass without checking anything.
        Assert.NotEmpty(ParamWatcher.mst_costume_array);
        foreach (string voice in ParamWatcher.mst_costume_array.Select(costume => costume.battle_voicedata))
        {
            var load = voices.StartTask(voices.LoadCor(voice, null, 100));
            Player.StepUntil(() => load.IsDone);
            // Voices with this prefix need only attack and death lines; the others need all nine
            // kinds.
            bool isFoe = voice.StartsWith("Voice_en_", StringComparison.Ordinal);
            foreach (string kind in (isFoe ? "Attack Dead" : "Attack Link Damage Critical Ready Victory Pinch Dead Start").Split(' '))
                Assert.True(IsExist(voices.Play(voice, kind, -1)), $"{voice} has no line for \"{kind}\"");
            StopAllSound(0);
        }
    }
}
