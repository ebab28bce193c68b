using System.Collections;
using static GlassTide.RewardInfo;
using ThumbType = GlassTide.Card.ThumbTypeClass.ThumbType;

namespace GlassTide;

/// <summary>A small window that presents one reward, a card or an item, until the player presses OK. Each kind has a template of its own.</summary>
public class StageMedalBonusUI : Component
{
    public Mode m_mode;
    public Label? m_titleLabel, m_messageLabel;
    [Required] public Label m_itemNameLabel = null!;
    [Required] public Button m_okButton = null!;
    public SceneObject? m_newIcon;

    // Card mode.
    public SceneObject? m_cardPrefab, m_cardPosition;

    // Item mode.
    public TextureWidget? m_itemTex;

    bool m_end;

    public enum Mode { Card, Item }

    /// <summary>A task that shows a copy of the template with the reward, and ends when the player has closed it.</summary>
    /// <param name="msgId">The dialog text that gives title and message; without one the template's stay.</param>
    public static IEnumerator Present(SceneObject template, SceneObject parent, RewardInfo reward, string msgId)
    {
        var window = template.Copy(parent).Get<StageMedalBonusUI>()!;
        var text = MsgDlg.Find(msgId);
        yield return window.Init(reward.m_name, text?.m_title ?? "", text?.m_message ?? "", reward.m_count, reward.m_isNew != 0,
            reward.m_autoComposite, reward.m_autoAction, reward.m_cardAdditionalInfo);
        window.In();
        while (!window.IsEnd())
            yield return null;
        yield return Wait.Seconds(0.2);
        window.Owner.Destroy();
    }

    /// <summary>A task that fills the window.</summary>
    /// <param name="id">A card or an item, as the mode says.</param>
    public IEnumerator Init(string id, string title, string message, int count, bool isNew, bool autoComposite, AutoActioin autoAction,
        CardAdditionalInfo? cardAdditionalInfo)
    {
        if (m_mode == Mode.Card && PersonalityInfo.Find(id) is { } info)
        {
            var card = m_cardPrefab!.Copy(m_cardPosition).Get<Card>()!;
            var (speed, level, power) = WonCard.ValuesOf(cardAdditionalInfo);
            yield return card.InitSync3(info, id, speed, level, power, Card.NoPoint, ThumbType.MID);
            WonCard.ShowBadge(card, isNew, autoComposite, autoAction, ThumbType.MID);
            m_itemNameLabel.Text = info.m_name;
        }
        else if (m_mode == Mode.Item && ItemInfo.Find(id) is { } item)
        {
            if (m_itemTex)
                yield return ItemIcon.Load(m_itemTex, item.m_assetName);
            m_itemNameLabel.Text = count < 1 ? item.m_name : $"{item.m_name}　x {count}";
        }
        m_newIcon?.Active = false;
        if (title != "")
            m_titleLabel?.Text = title;
        if (message != "")
            m_messageLabel?.Text = message;
        m_okButton.Clicked += OnClickOk;
    }

    public void In()
    {
        Owner.Active = true;
        BUtil.PlayTweensInChildren(Owner, TweenGroup.In);
        m_end = false;
    }

    public void Out() => BUtil.PlayTweensInChildren(Owner, TweenGroup.Out);

    /// <summary>The player has closed the window.</summary>
    public bool IsEnd() => m_end;

    [Message]
    public void OnClickOk()
    {
        if (m_end)
            return;
        VOXEMan.Play("sys_ok");
        Out();
        m_end = true;
    }
}
