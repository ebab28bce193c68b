using System.Collections;
using System.Numerics;
using static GlassTide.RewardInfo;

namespace GlassTide;

/// <summary>The window that introduces a character whom a card has brought. It is a scene of its own that lies over any screen.</summary>
public class CharaGetCtrl : Component
{
    public const string Scene = "CharaGet";

    const string RootName = "CharaGet_Root", NewCharacterText = "chara_get_0", NewCardText = "chara_get_card";
    const int Shown = 2;

    static readonly Wait Beat = Wait.Seconds(0.1);

    [Required] public SceneObject m_windowRoot = null!, m_charaPos = null!;
    [Required] public Card m_card = null!;
    [Required] public Button m_okButton = null!;
    [Required] public Label m_dlgTitleLabel = null!, m_dlgTextLabel = null!, m_dlgButtonLabel = null!;
    public Label? m_dlgCharaNameLabel;

    Action? m_openCB, m_endCB;
    bool m_click, m_close;
    SceneObject? model;
    string textId = NewCharacterText;

    public static string GetSceneName() => Scene;

    public static string GetRootName() => RootName;

    /// <summary>A task that loads the scene, shows the window and ends when it has closed.</summary>
    /// <param name="opened">Gets the window once it is open.</param>
    /// <param name="isInTeam">The player had the character before: the window then announces only the card.</param>
    public static IEnumerator Present(string personaId, CardAdditionalInfo? cardAdditionalInfo, Action<CharaGetCtrl>? opened = null, bool isInTeam = false)
    {
        SceneLoader.s_inst!.LoadingIconOn();
        yield return Scenes.LoadAdditive(Scene);
        var window = SceneObject.Find(RootName)!.Get<CharaGetCtrl>()!;
        window.textId = isInTeam ? NewCardText : NewCharacterText;
        window.SetOpenCB(() => opened?.Invoke(window));
        window.Show(personaId, cardAdditionalInfo, null, useLoadingIcon: true);
        while (window)
            yield return null;
    }

    /// <param name="endCB">Called once when the window has closed; at once for an unknown card.</param>
    /// <param name="useLoadingIcon">The opener has switched the loading icon on.</param>
    public void Show(string personaId, CardAdditionalInfo? cardAdditionalInfo, Action? endCB, bool useLoadingIcon)
    {
        m_endCB = endCB;
        StartTask(Run(personaId, cardAdditionalInfo, useLoadingIcon));
    }

    public void SetOpenCB(Action? cb) => m_openCB = cb;

    [Message] public void OnClickOk() => m_click = true;

    /// <summary>Closes the window as soon as it is open.</summary>
    public void Close() => m_close = true;

    protected override void OnStarted() => m_okButton.Clicked += OnClickOk;

    IEnumerator Run(string personaId, CardAdditionalInfo? details, bool useLoadingIcon)
    {
        var card = PersonalityInfo.Find(personaId);
        if (card != null)
            yield return Prepare(card, details);
        if (useLoadingIcon)
            SceneLoader.s_inst!.LoadingIconOff();
        if (card != null)
            yield return ShowUntilClosed();
        m_endCB?.Invoke();
        ReturnModel();
        Owner.Destroy();
    }

    IEnumerator Prepare(PersonalityInfo card, CardAdditionalInfo? details)
    {
        m_charaPos.Active = false;
        yield return LoadModel(ParamWatcher.mst_costume_array[card.m_cosId]?.sdmodel_id ?? "");
        if (MsgDlg.Find(textId) is { } text)
        {
            m_dlgTitleLabel.Text = text.m_title;
            m_dlgButtonLabel.Text = text.m_button1;
            m_dlgTextLabel.Text = Texts.Fill(text.m_message, ParamWatcher.mst_chara_array[card.m_cid]?.name ?? card.m_name);
        }
        m_card.Owner.Active = true;
        var (speed, level, power) = WonCard.ValuesOf(details);
        yield return m_card.InitSync3(card, card.m_id, speed, level, power, Card.NoPoint, Card.ThumbTypeClass.ThumbType.MID);
        if (Get<SoundZMBTypeSet>() is { } sounds)
            yield return sounds.EntryCor();
    }

    IEnumerator LoadModel(string modelId)
    {
        if (modelId == "")
            yield break;
        var request = new CModelHolder.SDModelInfo { sdmodel_id = modelId };
        var command = CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.SDLoad, request);
        while (!command.fin)
            yield return null;
        model = request.go;
        if (!model)
            yield break;
        BUtil.MoveToLayer(model, "dialog");
        model.SetParent(m_charaPos, keepPose: false);
        model.LocalPosition = Vector3.Zero;
        model.LocalRotation = Quaternion.Identity;
        model.LocalScale = Vector3.One;
        // A pooled model may still carry the effects of its last fight.
        foreach (var effect in model.GetAllBelow<AutoDestroyMaterials>(inactiveToo: true))
            effect.Owner.DestroyNow();
    }

    IEnumerator ShowUntilClosed()
    {
        BUtil.PlayTweensInChildren(m_windowRoot, TweenGroup.In);
        VOXEMan.Play("gacha_get_rare");
        yield return Beat;
        m_openCB?.Invoke();
        BUtil.PlayTweensInChildren(m_windowRoot, Shown);
        m_charaPos.Active = true;
        if (model && model.Get<Animator>() is { } animator)
            animator.Trigger("win");
        yield return Beat;
        while (!m_click && !m_close)
            yield return null;
        m_charaPos.Active = false;
        BUtil.PlayTweensInChildren(m_windowRoot, TweenGroup.Out);
        yield return Beat;
    }

    void ReturnModel()
    {
        if (!model)
            return;
        model.Active = false;
        model.SetParent(null, keepPose: false);
        CModelHolder.s_inst!.CmdEntry(CModelHolder.Cmd.SDDest, new CModelHolder.SDModelInfo { go = model });
    }
}
