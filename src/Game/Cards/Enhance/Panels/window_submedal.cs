using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>Raises a sub card by one level, for medals of its character and blank medals.</summary>
public class window_submedal : LevelUpPanel
{
    [Required] public submedal_root m_needMedal = null!, m_hasMedal = null!;
    [Required] public Button m_execSubcardUp = null!;

    /// <summary>The picture of the character's medal.</summary>
    [Required] public TextureWidget m_charaMedal = null!;

    [NotAuthored] public CharacterCardPowUpGUI? m_rootGUI;

    /// <param name="act">Runs when the panel is filled.</param>
    /// <param name="isOpen">It shows this card already: the medal's picture is there.</param>
    public void SetSubMedalInfo(string cID, SubDeck.SubPersona sp, Action? act, bool isOpen)
    {
        _cID = cID;
        m_needMedal.dispNextCounts(sp);
        m_hasMedal.dispHasCounts(sp.m_mst_subpersona_id);
        m_execSubcardUp.Enabled = submedal_root.isCanUp();
        ShowLevels(sp.m_level, sp.m_max_level);
        if (isOpen)
            act?.Invoke();
        else
            StartTask(LoadMedal(submedal_root.MedalOf(sp.m_mst_subpersona_id), act));
    }

    [Message]
    public void OnClickSubcardUp() => Grow(Service.subcardgrow(_cID), card =>
    {
        m_rootGUI?.ShowSubCardValues();
        SetSubMedalInfo(card.ID, card.scs![0], null, true);
    });

    IEnumerator LoadMedal(string item, Action? act)
    {
        yield return AssetBundleMan.Download<Texture>(ParamWatcher.mst_item_array[item]?.assetname ?? "", picture =>
        {
            m_charaMedal.Texture = picture;
            picture?.Release();
        });
        act?.Invoke();
    }
}

/// <summary>Shows a count of character medals and of blank medals. The last counts that any panel has shown are kept for the check.</summary>
public class submedal_root : Component
{
    public const string ZeroMedal = "submedal_zero";

    /// <summary>-1 without a next level.</summary>
    public static int s_needChara, s_needZero;

    public static int s_hasChara, s_hasZero;

    [Required] public Label m_chara = null!, m_zero = null!;

    static submedal_root() => World.ResetsStaticsOf(typeof(submedal_root));

    public static bool isCanUp() => s_needChara >= 0 && s_needZero >= 0 && s_hasChara >= s_needChara && s_hasZero >= s_needZero;

    /// <summary>The item id of the medal of a sub card's character.</summary>
    public static string MedalOf(string subcardID) =>
        ParamWatcher.mst_subchara_array[ParamWatcher.mst_subpersona_array[subcardID]?.mst_chara_id]?.mst_item_id ?? "";

    public void dispNextCounts(SubDeck.SubPersona sp)
    {
        string? growth = ParamWatcher.mst_subpersona_array[sp.m_mst_subpersona_id]?.subpersona_grow_id;
        var next = sp.m_level < sp.m_max_level ? ParamWatcher.GetSubCardGrowth(growth, sp.m_level + 1) : null;
        s_needChara = (int)(next?.count_sub ?? -1);
        s_needZero = (int)(next?.count_zero ?? -1);
        m_chara.Text = next?.count_sub.ToString(CultureInfo.InvariantCulture) ?? "";
        m_zero.Text = next?.count_zero.ToString(CultureInfo.InvariantCulture) ?? "";
    }

    public void dispHasCounts(string subcardID)
    {
        s_hasChara = ParamWatcher.GetItemCount(MedalOf(subcardID));
        s_hasZero = ParamWatcher.GetItemCount(ZeroMedal);
        m_chara.Text = $"{s_hasChara}";
        m_zero.Text = $"{s_hasZero}";
    }
}
