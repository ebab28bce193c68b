using System.Collections;
using System.Numerics;

namespace GlassTide;

// What a deck will need in battle, and a queue that can load it one by one beforehand.
public partial class BattleInfo2
{
    /// <summary>Where loaded objects wait, out of every camera's sight, until they are placed.</summary>
    public static readonly Vector3 Parking = new(0, -1000, 0);

    readonly Preloader m_preloader = new();
    bool m_preloadStop = true;
    DeckPreloadParam? m_preloadCurrentDeck;

    /// <summary>The skill presentations and voices of a deck, in its order and with repeats.</summary>
    public class DeckPreloadParam
    {
        public int m_deck = 1;
        public readonly List<string> m_assetNames = [], m_voiceNames = [];

        public void Dump() => Log.Debug($"Deck {m_deck} needs {string.Join(", ", m_assetNames.Concat(m_voiceNames))}");
    }

    /// <summary>A reference-counted queue of things to load.</summary>
    public class Preloader
    {
        /// <summary>What is not loaded yet; the first may be on its way.</summary>
        public readonly List<Data> m_loadOrder = [];

        public readonly Dictionary<string, Data> m_dic = [];

        public class Data
        {
            public const int Waiting = -1, Loading = 0, Done = 1;

            public string m_name = "";
            public Type m_type;
            public int m_state = Waiting;

            /// <summary>How many hold it.</summary>
            public int m_sema = 1;

            public SceneObject? m_go;
            public bool m_download;

            public enum Type { gameobject, voice }
        }

        public Data? Find(string name) => m_dic.GetValueOrDefault(name);

        public bool IsLoading() => m_loadOrder.Exists(entry => entry.m_state == Data.Loading);

        public void Add(string name, Data.Type type)
        {
            if (Find(name) is { } held)
            {
                held.m_sema++;
                return;
            }
            var entry = new Data { m_name = name, m_type = type };
            m_dic[name] = entry;
            m_loadOrder.Add(entry);
        }

        public void Remove(string name)
        {
            if (Find(name) is { } held)
                held.m_sema--;
        }

        public void RemoveAll()
        {
            foreach (var entry in m_dic.Values)
                entry.m_sema = 0;
        }
    }

    /// <summary>Null for a deck without members.</summary>
    public static DeckPreloadParam? GetPreloadParam(Json? deckJson)
    {
        if (QuestInfo.ReadDeck(deckJson).m_charas is not { } members)
            return null;
        var list = new DeckPreloadParam { m_deck = JsonUtil.GetInt(deckJson, "deck_num", 1) };
        foreach (var member in members)
            AddPreloadParamOne(member.m_cardId, list);
        return list;
    }

    public static void AddPreloadParamOne(string? cardId, DeckPreloadParam list)
    {
        if (PersonalityInfo.Find(cardId) is not { } card)
            return;
        AddPresentation(card.m_normalMagic, "N_");
        AddPresentation(card.m_specialMagic, "S_", "JS_");
        AddPresentation(card.m_synchroMagic, "S_");
        if (ParamWatcher.mst_costume_array.GetMaster(card.m_cosId) is { battle_voicedata.Length: > 0 } costume)
            list.m_voiceNames.Add(costume.battle_voicedata);

        void AddPresentation(PersonalityInfo.Magic? magic, params string[] barePrefixes)
        {
            if (magic is { m_id.Length: > 0, m_seqAssetName.Length: > 0 } && !barePrefixes.Contains(magic.m_seqAssetName))
                list.m_assetNames.Add(magic.m_seqAssetName);
        }
    }

    /// <summary>Queues what the reply's deck needs, or the chosen one of its decks.</summary>
    public void PreloadStart(Json? reply)
    {
        var decks = reply?.GetArray("decks")?.Items ?? [];
        PreloadStart(reply?["deck"] is { } only ? GetPreloadParam(only)
            : GetPreloadParam(decks.FirstOrDefault(one => one.GetLong("is_selected") != 0)) ?? GetPreloadParam(decks.FirstOrDefault()));
    }

    /// <summary>Takes the place of the previous list; what both name is neither dropped nor loaded again.</summary>
    public void PreloadStart(DeckPreloadParam? list)
    {
        if (list == null)
            return;
        foreach (string name in list.m_assetNames)
            m_preloader.Add(name, Preloader.Data.Type.gameobject);
        foreach (string name in list.m_voiceNames)
            m_preloader.Add(name, Preloader.Data.Type.voice);
        if (m_preloadCurrentDeck is { } previous)
            foreach (string name in previous.m_voiceNames.Concat(previous.m_assetNames))
                m_preloader.Remove(name);
        m_preloadCurrentDeck = list;
    }

    /// <summary>While stopped, no further load begins.</summary>
    public void PreloadStop(bool stop) => m_preloadStop = stop;

    public void PreloadEnd()
    {
        m_preloader.RemoveAll();
        m_preloadStop = true;
        m_preloadCurrentDeck = null;
    }

    public Preloader.Data? PreloadFind(string name) => m_preloader.Find(name);

    /// <summary>Nothing is on its way, though entries may still wait.</summary>
    public bool IsPreloadFinished() => !m_preloader.IsLoading();

    void PreloadUpdate()
    {
        var queue = m_preloader.m_loadOrder;
        if (!m_preloadStop && queue is [{ m_state: Preloader.Data.Waiting } entry, ..])
            StartPreload(entry, queue);
    }

    // A method of its own: within the frame update, its closure would be allocated in every frame.
    void StartPreload(Preloader.Data entry, List<Preloader.Data> queue)
    {
        entry.m_state = Preloader.Data.Loading;
        if (entry.m_type == Preloader.Data.Type.voice)
            PreloadVoice(entry.m_name, () => FinishPreload(entry, queue));
        else
            _UpdateDowunload(Owner, entry, queue);
    }

    void PreloadLateUpdate()
    {
        foreach (var (name, entry) in m_preloader.m_dic)
        {
            if (entry.m_sema >= 1 || entry.m_state == Preloader.Data.Loading)
                continue;
            m_preloader.m_dic.Remove(name);
            m_preloader.m_loadOrder.Remove(entry);
            if (entry.m_go)
                entry.m_go.Destroy();
        }
    }

    void _UpdateDowunload(SceneObject parent, Preloader.Data entry, List<Preloader.Data> queue)
    {
        entry.m_download = true;
        StartTask(UpdateDowunload(parent, entry, queue));
    }

    static IEnumerator UpdateDowunload(SceneObject parent, Preloader.Data entry, List<Preloader.Data> queue)
    {
        SceneObject? template = null;
        yield return AssetBundleMan.Download<SceneObject>(entry.m_name, loaded => template = loaded, LowPriority);
        if (template)
        {
            entry.m_go = template.Copy(parent);
            entry.m_go.Name = entry.m_name;
            entry.m_go.LocalPosition = Parking;
        }
        entry.m_download = false;
        FinishPreload(entry, queue);
    }

    static void FinishPreload(Preloader.Data entry, List<Preloader.Data> queue)
    {
        entry.m_state = Preloader.Data.Done;
        queue.Remove(entry);
    }
}
