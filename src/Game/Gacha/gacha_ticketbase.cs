using System.Collections;

namespace GlassTide;

/// <summary>A cell of the ticket tab: a ticket's icon, name, end date and count. A tap sends "OnPressItem" to the screen.</summary>
public class gacha_ticketbase : Component
{
    /// <summary>The icons by their asset names, for one visit of the screen.</summary>
    static Dictionary<string, Texture>? s_texDic;

    [Required] public TextureWidget m_Icon = null!;

    /// <summary>The end date, the name and the count.</summary>
    [Required] public Label m_Data = null!, m_ItemName = null!, m_Count = null!;

    string m_itemID = "";

    static gacha_ticketbase() => World.ResetsStaticsOf(typeof(gacha_ticketbase));

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    public static void InitTextures() => s_texDic ??= [];

    public static void TermTextures()
    {
        foreach (var icon in s_texDic?.Values.ToList() ?? [])
            icon.Release();
        s_texDic = null;
    }

    /// <param name="jo">The ticket's row of the item master.</param>
    public IEnumerator Init_forTicket(Json jo, int count)
    {
        m_ItemName.Text = jo.GetText("name");
        m_Count.Text = Texts.Fill("{0}", count);
        m_Data.Text = EndDateText(JsonUtil.GetInt(jo, "enddate"));
        m_itemID = jo.GetText("mst_item_id");
        yield return ShowIcon(jo.GetText("assetname"));
        InitByTime();
    }

    /// <summary>Greys the cell out if the ticket cannot be used today.</summary>
    public void InitByTime()
    {
        if (ParamWatcher.IsItemInTheTimeLimit(m_itemID))
            return;
        foreach (var button in Owner.GetAllBelow<Button>(inactiveToo: true))
            button.Enabled = false;
        foreach (var widget in Owner.GetAllBelow<UIWidgetDisabledColor>(inactiveToo: true))
            widget.SetDisabledColor();
    }

    [Message] public void OnClickItem() => EventTerget?.Send(nameof(GachaTopGUI.OnPressItem), Owner);

    /// <summary>The item master writes "never" as the last second that its numbers can hold.</summary>
    static string EndDateText(int unixTime) => unixTime == int.MaxValue
        ? "なし"
        : Texts.Fill("{0:yyyy/MM/dd HH:mm:ss}", TimeZoneInfo.ConvertTimeFromUtc(ParamWatcher.UnixTimeToDateTime(unixTime), Clock.Zone));

    IEnumerator ShowIcon(string name)
    {
        if (name == "" || s_texDic is not { } icons)
            yield break;
        if (!icons.ContainsKey(name))
            yield return AssetBundleMan.Download<Texture>(name, icon =>
            {
                if (icon != null && !icons.TryAdd(name, icon))
                    icon.Release();
            });
        m_Icon.Texture = icons.GetValueOrDefault(name);
    }
}
