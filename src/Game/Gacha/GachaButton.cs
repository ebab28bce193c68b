namespace GlassTide;

/// <summary>A draw button or the sheet button of a banner: tells the screen which gacha and which banner a tap means.</summary>
public class GachaButton : Component
{
    /// <summary>The name of the child that marks a reduced price.</summary>
    public const string Highlight = "service_fx";

    const int FewestDraws = 2, MostDraws = 10;

    [NotAuthored] public string m_gachaId = "";
    [NotAuthored] public GachaBanner? m_parent;

    Label? m_label;
    Sprite? m_countSpr;
    SceneObject? m_serviceHighlight;

    public static GachaButton AddTo(SceneObject button, string labelName)
    {
        var added = button.Add<GachaButton>();
        added.m_label = button.Child(labelName)?.Get<Label>();
        added.m_countSpr = button.Child("number")?.Get<Sprite>();
        added.m_serviceHighlight = button.Child(Highlight);
        return added;
    }

    public void SetLabelText(string str, bool isHighight) => m_label?.Text = str;

    public void SetCountSprite(int count) => m_countSpr?.Picture = $"s{(count is >= FewestDraws and <= MostDraws ? count : MostDraws)}";

    public void ShowHighlight(bool flg) => m_serviceHighlight?.Active = flg;
}
