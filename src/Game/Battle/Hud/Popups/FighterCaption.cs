using System.Numerics;

namespace GlassTide;

/// <summary>Keeps a caption before the knees of the fighters whom it is about: their gauges and damage stand above.</summary>
public sealed class FighterCaption : Component
{
    const float KneeHeight = .25f;

    /// <summary>Half of the caption's width.</summary>
    const float Reach = 130;

    CharCtrl2[] whom = [];

    public void Follow(CharCtrl2[] fighters)
    {
        whom = fighters;
        Place();
    }

    protected override void OnLateUpdate() => Place();

    void Place()
    {
        var middle = Vector2.Zero;
        int count = 0;
        foreach (var fighter in whom)
        {
            if (!fighter || fighter.IsPerfectDead())
                continue;
            middle += BattleCtrl2.s_inst!.m_mainCam.WorldToScreen(fighter.Owner.ToWorld(Vector3.UnitY * KneeHeight)).AsVector2();
            count++;
        }
        if (count == 0)
            return;
        middle = middle / count - new Vector2(Screen.Width, Screen.Height) / 2;
        float limit = Screen.Width / 2 - Reach;
        Owner.LocalPosition = new Vector3(Math.Clamp(middle.X, -limit, limit), middle.Y, 0);
    }
}
