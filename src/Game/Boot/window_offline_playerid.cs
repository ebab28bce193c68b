using System.Collections;

namespace GlassTide;

/// <summary>Tells the player's ID as the game server knows it, and if asked for the jewels that he has bought.</summary>
public class window_offline_playerid : TitleWindow
{
    [Required] public Label m_playerId = null!, m_stoneSize = null!;

    /// <summary>The stones' line, the heading that goes with it, and the heading without it.</summary>
    [Required] public SceneObject m_stone = null!, m_title01 = null!, m_title02 = null!;

    public void InitPlayerId() => Forget();
    public void OpenPlayerIdJewel() => Open(withStones: true);
    public void OpenPlayerId() => Open(withStones: false);

    [Message] public void OnClickOK() => Leave("OnClickClosed");

    void Open(bool withStones)
    {
        Owner.Active = true;
        m_stone.Active = m_title01.Active = withStones;
        m_title02.Active = !withStones;
        StartTask(AskAndAppear());
    }

    IEnumerator AskAndAppear()
    {
        reply = new();
        if (EndPoints.LoginState)
            yield return Connect(Service.get_jewel_info());
        if (epSt != 0)
        {
            yield return TellAndRestart();
            yield break;
        }
        m_playerId.Text = JsonUtil.GetString(reply, "user_code", "0")!;
        m_stoneSize.Text = $"{JsonUtil.GetInt(reply, "paid_jewel", 0)}";
        Appear();
    }
}
