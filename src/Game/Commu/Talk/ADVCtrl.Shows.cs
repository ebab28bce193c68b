using System.Collections;

namespace GlassTide;

// What a talk shows in steps of its own: a card that the player gets, and the small scenes that join the talk's.
public partial class ADVCtrl
{
    const int CardShown = 1, CardHidden = 2;

    /// <summary>The card of "cardIn". Its parent has the tween control that slides it in (group 1) and out (group 2).</summary>
    [Required] public Card card = null!;

    /// <summary>The card that "cardIn" has shown last.</summary>
    string? card_name;

    bool CmdFunc_CardIn()
    {
        if (Args.Text("name") is not { } name)
            return RefuseWith("'name' is not exist");
        card_name = name;
        return WaitFor(Steps());

        IEnumerator Steps()
        {
            yield return CardInit(name, 1, card, null);
            yield return SlideCard(CardShown);
            VOXEMan.Play(ParamWatcher.mst_persona_array[name]?.rare > 1 ? "gacha_get_rare" : "gacha_get_normal");
        }
    }

    bool CmdFunc_CardOut()
    {
        return WaitFor(Steps());

        IEnumerator Steps()
        {
            yield return SlideCard(CardHidden);
            if (ParamWatcher.mst_persona_array[card_name] is { } shown && hsNewface.Remove(shown.mst_chara_id))
                yield return CharaGetCtrl.Present(shown.mst_persona_id, null);
        }
    }

    IEnumerator SlideCard(int group)
    {
        var holder = card.Owner.Parent!.Get<TweenCtrl>()!;
        holder.Play(group);
        while (IsMoving(holder))
            yield return null;
    }

    bool CmdFunc_FadeInExCommu()
    {
        float fadeTime = Args.Seconds() ?? .5f;
        return WaitFor(Steps());

        IEnumerator Steps()
        {
            yield return Scenes.LoadAdditive(CommuExTelop.Scene);
            var root = SceneObject.FindByTag(CommuExTelop.RootTag)!;
            yield return DelayedLoading.End();
            fadeCtrl!.Play(FadedIn, fadeTime);
            yield return Callback.Await(root.Get<CommuExTelop>()!.StartTelop);
            root.Destroy();
        }
    }

    bool CmdFunc_DispEventResult()
    {
        return WaitFor(Steps());

        IEnumerator Steps()
        {
            yield return Scenes.LoadAdditive(CommuEventResult.Scene);
            var result = SceneObject.FindByTag(CommuEventResult.RootTag)!.Get<CommuEventResult>()!;
            result.adv = this;
            yield return Callback.Await(result.StartResult);
        }
    }
}
