using System.Collections;
using System.Numerics;
using static GlassTide.RewardInfo;

namespace GlassTide;

/// <summary>A panel on which a page shows one card. Tween group 1 brings it in, group 3 takes it away.</summary>
public sealed class ADVCardV2 : Component
{
    const Card.ThumbTypeClass.ThumbType Picture = Card.ThumbTypeClass.ThumbType.MID;

    /// <summary>Has the <see cref="TweenCtrl2"/> and the <see cref="Card"/>.</summary>
    [Required] public SceneObject cardV2Top = null!;

    public CardV2EFData[] cardV2Effect = [];

    /// <summary>The effect that was asked for last.</summary>
    [NotAuthored] public string cardV2EfID = "";

    readonly Dictionary<string, SceneObject[]> dicCardV2Ef = [];
    GameTask? filling;

    TweenCtrl2 Tweens => cardV2Top.Get<TweenCtrl2>()!;
    Card View => cardV2Top.Get<Card>()!;

    /// <summary>Objects that are switched on for a card when the page names them.</summary>
    [SceneRecord]
    public sealed class CardV2EFData
    {
        public string id = "";
        public SceneObject[] trans = [];
    }

    /// <param name="act">Runs when the picture is there and the panel begins to come in.</param>
    public void Disp(string pid, int lv, int spdlv, string efstr, string markstr, Action? act)
    {
        if (efstr.Length > 0)
            SwitchEffect(cardV2EfID = efstr, true);
        Tweens.GetCtrls();
        // The card of a cancelled command may still be on its way.
        StopTasks();
        filling = StartTask(CardInit(pid, spdlv, lv, ParamWatcher.GetPersonaBoost(pid, lv), markstr, () =>
        {
            Tweens.Play(TweenGroup.In);
            act?.Invoke();
        }));
    }

    public IEnumerator CardInit(string pid, int spd, int lv, int pow, string str, Action? act)
    {
        Mark(str);
        yield return View.InitSync2(pid, spd, lv, pow, Card.NoPoint, Picture);
        yield return null;
        act?.Invoke();
    }

    public void Undisp() => Tweens.Play(TweenGroup.Out);

    public bool IsExec() => Tweens.IsExec();

    /// <summary>Back to the middle of its parent, without picture, effect and mark.</summary>
    public void Dest()
    {
        Owner.LocalPosition = Vector3.Zero;
        Owner.LocalRotation = Quaternion.Identity;
        Owner.LocalScale = Vector3.One;
        View.destroyTexture();
        Texture.FreeForgotten();
        SwitchEffect(cardV2EfID, false);
        cardV2EfID = "";
        Mark("");
    }

    protected override void OnCreated()
    {
        foreach (var effect in cardV2Effect)
        {
            dicCardV2Ef.Add(effect.id, effect.trans);
            SwitchEffect(effect.id, false);
        }
    }

    /// <summary>For the end of group 3. A page that did not wait for that may have asked for the next card already.</summary>
    [Message]
    void OnHidden()
    {
        if (filling is not { IsDone: false })
            Dest();
    }

    void SwitchEffect(string id, bool isOn)
    {
        foreach (var part in dicCardV2Ef.GetValueOrDefault(id) ?? [])
            part.Active = isOn;
    }

    void Mark(string word)
    {
        var (isNew, isComposite, autoAction) = word switch
        {
            "new" => (true, false, AutoActioin.None),
            "composite" => (false, true, AutoActioin.Composite),
            "sale" => (false, false, AutoActioin.Sale),
            "exchange" or "pointexchange" => (false, true, AutoActioin.PointExchange),
            "itemexchange" => (false, true, AutoActioin.ItemExchange),
            _ => (false, false, AutoActioin.None),
        };
        View.m_new?.Enabled = isNew || autoAction != AutoActioin.None;
        View.SetNewSpriteName(isNew, isComposite, autoAction, Picture);
    }
}
