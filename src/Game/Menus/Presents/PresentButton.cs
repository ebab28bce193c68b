using System.Collections;

namespace GlassTide;

/// <summary>A row of the present box (template menus/present_row).</summary>
public class PresentButton : Component
{
    /// <summary>The icons by their bundles, shared by all rows while the screen is open.</summary>
    static Dictionary<string, Texture>? s_texDic;

    /// <summary>The message, the day of arrival, and the name with the count.</summary>
    [Required] public Label m_Comment = null!, m_Data = null!, m_ItemName = null!;

    [Required] public TextureWidget m_Icon = null!;

    /// <summary>Marks a card that comes with raised values.</summary>
    [Required] public Sprite m_Arrow = null!;

    [NotAuthored] public int m_presentID = -1;
    [NotAuthored] public string m_titleName = "", m_itemDispName = "", m_enddatet = "";
    [NotAuthored] public RewardInfo.CardAdditionalInfo? m_cardAdditionalInfo;

    static PresentButton() => World.ResetsStaticsOf(typeof(PresentButton));

    /// <summary>Gets "OnPressItem" with the row's object.</summary>
    [NotAuthored] public SceneObject? EventTerget { get; set; }

    public static void InitTextures() => s_texDic ??= [];

    public static void TermTextures()
    {
        foreach (var texture in s_texDic?.Values.ToList() ?? [])
            texture.Release();
        s_texDic = null;
    }

    /// <summary>A coroutine that fills the row and loads its icon.</summary>
    public IEnumerator Init(PresentBox.Present param)
    {
        m_presentID = param.m_id;
        m_titleName = param.m_title;
        m_itemDispName = param.m_dispName;
        m_enddatet = param.m_enddatet;
        m_cardAdditionalInfo = param.m_cardAdditionalInfo;
        m_ItemName.Text = param.m_dispName;
        m_Comment.Text = param.m_text;
        m_Data.Text = param.m_getdate;
        m_Arrow.Owner.Active = m_cardAdditionalInfo is { m_uped: not 0 };
        return LoadIcon(param.m_iconName);
    }

    /// <summary>The same for a ticket, from its row of the item table.</summary>
    public IEnumerator Init_forTicket(Json jo, int count)
    {
        m_ItemName.Text = JsonUtil.GetString(jo, "name", "") + (count > 1 ? $"x{count}" : "");
        m_Comment.Text = JsonUtil.GetString(jo, "text", "");
        return LoadIcon(JsonUtil.GetString(jo, "assetname", ""));
    }

    [Message] public void OnPressItem() => EventTerget?.Send("OnPressItem", Owner);

    IEnumerator LoadIcon(string bundle)
    {
        if (bundle != "" && s_texDic is { } cache && !cache.ContainsKey(bundle))
            yield return AssetBundleMan.Download<Texture>(bundle, texture =>
            {
                if (texture != null)
                    cache[bundle] = texture;
            });
        m_Icon.Texture = s_texDic?.GetValueOrDefault(bundle);
    }
}
