using System.Numerics;

namespace GlassTide;

// Numbers over the fighters, and what enemies drop.
public partial class BattleUI2
{
    const float CardDropSeconds = 1;

    /// <summary>Drops that appear together share this width of the field, every second one a little lower.</summary>
    const float DropSpreadWidth = 2, DropSpreadLower = 0.3f;

    /// <summary>SP flies to the middle bar of its gauge.</summary>
    const int SpTargetBar = 1;

    [Required] public SceneObject m_damageRoot = null!, m_dropItemRoot = null!;
    [Required] public SceneObject m_popupRootPrefab = null!, m_recoverPrefab = null!, m_cadDropPrefab = null!;
    public float m_recoverDispTime = 2;

    /// <summary>Damage numbers by chain length: plain, with a chain multiplier, without any ratio, and with a ratio added.</summary>
    public SceneObject[] m_damagecountRootPrefab = [], m_damagecountRoot2Prefab = [], m_damagecountRoot3Prefab = [], m_damagecountRoot4Prefab = [];

    [Required] public SceneObject m_dropItemPrefab = null!;

    // What a flying drop looks like, by its kind.
    [Required] public SceneObject m_dropPresentPrefab = null!, m_dropCardPrefab = null!, m_dropSpPrefab = null!, m_dropSionPrefab = null!;
    [Required] public SceneObject m_dropRelicPrefab = null!, m_dropCoinPrefab = null!, m_dropMedalPrefab = null!;
    [Required] public SceneObject m_dropEtcPrefab = null!, m_dropPointPrefab = null!;

    readonly List<DropItem> m_dropItems = [];
    readonly List<PopupCard> m_popupCards = [];

    /// <summary>Returns the number's object; null if there is no template for it or the fighter has no model.</summary>
    public SceneObject? CreateDamageUI2(CharCtrl2 chara, string damage, int chain, float comboRatio, float comboRatio2, float comboRatio3,
        int d_ofs, bool spcolor)
    {
        var templates = DamageTemplates(chain, comboRatio2, comboRatio3);
        var centre = chara.GetCenter02();
        if (templates.Length == 0 || !centre || !chara.m_ui)
            return null;
        var copy = templates[Math.Clamp(chain - 1, 0, templates.Length - 1)].Copy(m_damageRoot);
        copy.Get<DamagecountRoot>()!.Set(damage, chain >= 1, comboRatio, d_ofs, centre.Position, chara.m_ui.m_hp, spcolor);
        return copy;
    }

    public PopupRoot CreateRecoverUI(string str, CharCtrl2 chara, Vector3 startPos)
    {
        var root = CreatePopupRoot(m_damageRoot, chara.m_cid, m_recoverPrefab.Name);
        var popup = PopupDamage.Create(m_recoverPrefab, root.Owner)!.Get<PopupDamage>()!;
        popup.Init(str);
        root.Init(popup, startPos, MainCam, m_uiCam, m_recoverDispTime, 0, 0);
        return root;
    }

    /// <summary>Shows a dropped card where it fell; a second later it flies to the counter.</summary>
    /// <param name="type">Its <see cref="PersonalityInfo.Rarity"/>.</param>
    public PopupRoot CreateDropCardUI(CharCtrl2 cc, Vector3 startPos, int type, int entryNo, int entryMax)
    {
        var root = CreatePopupRoot(m_dropItemRoot, cc.m_cid, m_cadDropPrefab.Name);
        var popup = PopupDamage.Create(m_cadDropPrefab, root.Owner)!.Get<PopupCard>()!;
        popup.Init(type, startPos);
        root.Init(popup, startPos, MainCam, m_uiCam, CardDropSeconds, entryNo, entryMax);
        return root;
    }

    /// <summary>Flies a drop from a point of the field to its counter. One that starts off screen arrives at once.</summary>
    /// <param name="cbOption1">The amount.</param>
    /// <param name="cbOption2">For SP the update's number, for other kinds its place among the drops that appear together.</param>
    /// <param name="cbOption3">For SP the side (0 is the player's), for other kinds how many appear together.</param>
    public void ItemDrop(DropItem.Type itemType, Vector3 startPos, int cbOption1, int cbOption2, int cbOption3)
    {
        if (itemType is DropItem.Type.Present or > DropItem.Type.Sion)
            startPos = DropItemOrderPosition(startPos, cbOption2, cbOption3);
        if (!BUtil.ConvPosition(out var start, startPos, MainCam, m_uiCam))
        {
            DropItemCB(itemType, cbOption1, cbOption2, cbOption3);
            return;
        }
        start.Z = 0;
        var counter = CounterOf(itemType, playerSide: cbOption3 == 0);
        var drop = m_dropItemPrefab.Copy(m_dropItemRoot).Get<DropItem>()!;
        drop.Set(itemType, start, counter ? counter.Position : start, DropItemCB, cbOption1, cbOption2, cbOption3);
    }

    /// <summary>Spreads drops that appear together over a line.</summary>
    public static Vector3 DropItemOrderPosition(Vector3 startPos, int entryNo, int entryMax)
    {
        if (entryMax < 1)
            return startPos;
        float gap = DropSpreadWidth / entryMax;
        return startPos + new Vector3((entryMax - 1) * gap / 2 - entryNo * gap, entryNo % 2 == 0 ? 0 : -DropSpreadLower, 0);
    }

    public void AddDropItem(DropItem? item)
    {
        if (item)
            m_dropItems.Add(item);
    }

    public void RemoveDropItem(DropItem? item)
    {
        if (item is not null)
            m_dropItems.Remove(item);
    }

    /// <summary>A wave does not end while a drop is on its way.</summary>
    public int GetDropItemDispCount() => m_dropItems.Count;

    public void AddPopupCard(PopupCard? card)
    {
        if (card)
            m_popupCards.Add(card);
    }

    public void RemovePopupCard(PopupCard? card)
    {
        if (card is not null)
            m_popupCards.Remove(card);
    }

    public int GetPopupCardDispCount() => m_popupCards.Count;

    /// <summary>A drop has arrived.</summary>
    public void DropItemCB(DropItem.Type type, int option1, int option2, int option3)
    {
        switch (type)
        {
            case DropItem.Type.Card:
                m_userPanel.AddCard(option1);
                VOXEMan.Play("bt_get_card");
                break;
            case DropItem.Type.Present:
                m_userPanel.AddPresent(option1);
                VOXEMan.Play("bt_get_okurimono");
                break;
            case DropItem.Type.Sp:
                SetSpGauge(option3 == 0, option1, option2, effect: true);
                VOXEMan.Play("bt_get_spmeter");
                break;
            case DropItem.Type.AssistSp:
                SetAssistSpGauge(option3 == 0, option1, option2, effect: true);
                VOXEMan.Play("bt_get_spmeter");
                break;
            case DropItem.Type.Sion:
                m_userPanel.AddSion(option1);
                break;
        }
    }

    SceneObject[] DamageTemplates(int chain, float multiplier, float addend) =>
        chain < 1 ? m_damagecountRootPrefab
        : multiplier is not (0 or 1) ? m_damagecountRoot2Prefab
        : addend != 0 ? m_damagecountRoot4Prefab
        : multiplier == 0 ? m_damagecountRoot3Prefab
        : m_damagecountRootPrefab;

    PopupRoot CreatePopupRoot(SceneObject parent, string head, string foot)
    {
        var copy = m_popupRootPrefab.Copy(parent);
        copy.Name = $"[{head}] {m_popupRootPrefab.Name} ({foot})";
        return copy.Get<PopupRoot>()!;
    }

    /// <summary>Null for the kinds without a counter: they stay where they fell.</summary>
    SceneObject? CounterOf(DropItem.Type type, bool playerSide) => type switch
    {
        DropItem.Type.Card => m_userPanel.m_cardMoveTarget,
        DropItem.Type.Present => m_userPanel.m_presentMoveTarget,
        DropItem.Type.Sp => m_userPanel.SpOf(playerSide).m_gaugePosition[SpTargetBar],
        DropItem.Type.AssistSp => m_userPanel.AssistSpOf(playerSide).m_gaugePosition[SpTargetBar],
        DropItem.Type.Sion => m_userPanel.m_sionMoveTarget,
        _ => null,
    };
}
