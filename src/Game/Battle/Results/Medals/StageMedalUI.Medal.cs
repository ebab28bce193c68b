using System.Numerics;

namespace GlassTide;

public partial class StageMedalUI
{
    /// <summary>One medal of the panel.</summary>
    public class Medal(string cid, SceneObject go)
    {
        /// <summary>Tween groups of the medal's template.</summary>
        const int Held = 4, NotHeld = 5;

        const float DimmedAlpha = 0.5f;

        /// <summary>The character, or in sub-medal mode the sub character.</summary>
        public readonly string m_cid = cid;

        public readonly SceneObject m_go = go;
        public State m_state;

        /// <summary>Get: won in the battle just fought. NoGet: a sub medal that the player does not own.</summary>
        public enum State { None, Get, Have, NoGet }

        TextureWidget? Icon => m_go.Child("medal")?.Get<TextureWidget>();

        public void SetText(string text) => m_go.Child("Label_submedalcount")?.Get<Label>()?.Text = text;

        public void SetImage(string aname)
        {
            if (m_medalIconImeges.TryGetValue(aname, out var picture))
                Icon?.Texture = picture;
        }

        public void SetStateNone(float alpha)
        {
            Icon?.Alpha = alpha;
            Icon?.Owner.LocalScale = Vector3.One;
        }

        /// <summary>Lights up a medal that was just won; returns whether it is one.</summary>
        public bool On(bool isSubMedal)
        {
            if (m_state != State.Get)
                return false;
            BUtil.PlayTweensInChildren(m_go, TweenGroup.In);
            SetImage(IconNameOf(m_cid, isSubMedal));
            return true;
        }

        /// <summary>One that was just won stays dim until <see cref="On"/>.</summary>
        public void ShowState()
        {
            if (m_state is State.Have or State.NoGet)
                BUtil.PlayTweensInChildren(m_go, m_state == State.Have ? Held : NotHeld);
            else
                SetStateNone(DimmedAlpha);
        }
    }
}
