using System.Collections;
using System.Numerics;

namespace GlassTide;

/// <summary>A controller whose pages can show one plain card with "dispCard", "setCardPos" and "undispCard": battles and talks.</summary>
public abstract class CardThumbCmds<TSelf> : ScreenCmds<TSelf> where TSelf : CardThumbCmds<TSelf>
{
    static readonly Vector3 OffScreen = new(0, 10000, 0);

    /// <summary>The parent of <see cref="card3"/>; pages move it.</summary>
    public SceneObject? card3_top;

    /// <summary>At its parent's origin while it is shown, far above the screen otherwise.</summary>
    public Card? card3;

    /// <summary>A task that fills a card widget with the card's picture and its values at that level.</summary>
    public static IEnumerator CardInit(string persona_id, int level, Card card, Action? act)
    {
        int speed = JsonUtil.GetInt(ParamWatcher.GetPersonality(persona_id), "spd_default");
        int power = ParamWatcher.GetPersonaBoost(persona_id, level);
        yield return card.InitSync2(persona_id, speed, level, power, Card.NoPoint, Card.ThumbTypeClass.ThumbType.FULL);
        act?.Invoke();
    }

    public bool CmdFunc_DispCard()
    {
        if (Args.Text("name") is not { } name)
            return RefuseWith("'name' is not exist");
        return card3 is not { } card || WaitFor(CardInit(name, 1, card, null), then: () => card.Owner.LocalPosition = Vector3.Zero);
    }

    public bool CmdFunc_UndispCard()
    {
        card3?.Owner.LocalPosition = OffScreen;
        return true;
    }

    public bool CmdFunc_SetCardPos()
    {
        if (card3_top)
            PlaceByArgs(card3_top);
        return true;
    }

    protected void RegisterCardThumb()
    {
        Keyword("dispCard", CmdFunc_DispCard);
        Keyword("undispCard", CmdFunc_UndispCard);
        Keyword("setCardPos", CmdFunc_SetCardPos);
    }
}
