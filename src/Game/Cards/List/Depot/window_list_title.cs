using System.Collections;

namespace GlassTide;

/// <summary>A titled list from which the player picks one cell or cancels. Its owner fills the cells and polls <see cref="m_isSelectted"/>.</summary>
public class window_list_title : Component
{
    /// <summary>What showing and hiding report.</summary>
    public const int Began = 1, Ended = 2;

    public static window_list_title? s_inst;

    public SceneObject? m_ListCellPrefab;
    [Required] public ScrollView m_ListView = null!;
    [Required] public Grid m_ListGrid = null!;

    /// <summary>The picked cell; null after a cancel.</summary>
    [NotAuthored] public SceneObject? m_selectItem;

    [NotAuthored] public bool m_isSelectted;

    GameTask? motion;

    static window_list_title() => World.ResetsStaticsOf(typeof(window_list_title));

    IReadOnlyList<SceneObject> Cells => m_ListGrid.Owner.Children;

    public bool isInit() => Cells.Count > 0;

    /// <summary>Creates that many cells.</summary>
    public void Init(int itemCount, Action? act)
    {
        for (int i = 0; i < itemCount; i++)
            m_ListCellPrefab?.Copy(m_ListGrid.Owner);
        act?.Invoke();
    }

    public SceneObject? GetListItem(int itemIndex) => Cells.ElementAtOrDefault(itemIndex);

    public void DestroyItems() => ListTools.Clear(m_ListGrid.Owner);

    public void DisplayOn(Action<int>? act)
    {
        Owner.Active = true;
        m_ListGrid.PlaceNow();
        m_ListView.Reset();
        Play(TweenGroup.In, act);
    }

    /// <summary>The object is inactive by the time <see cref="Ended"/> is reported.</summary>
    public void DisplayOff(Action<int>? act) => Play(TweenGroup.Out, step =>
    {
        Owner.Active = step != Ended;
        act?.Invoke(step);
    });

    [Message]
    public void OnClickItem(SceneObject? cell)
    {
        m_selectItem = cell;
        m_isSelectted = true;
    }

    [Message]
    public void OnClickItemAndHide(SceneObject cell)
    {
        OnClickItem(cell);
        DisplayOff(null);
    }

    [Message] public void OnClickCancel() => OnClickItem(null);

    protected override void OnCreated()
    {
        if (!s_inst)
            s_inst = this;
    }

    void Play(int group, Action<int>? act)
    {
        motion?.Stop();
        motion = StartTask(Move(group, act));
    }

    IEnumerator Move(int group, Action<int>? act)
    {
        var controls = Owner.GetAllBelow<TweenCtrl>();
        act?.Invoke(Began);
        controls.ForEach(control => control.Play(group));
        while (controls.Exists(control => control.IsExec()))
            yield return null;
        act?.Invoke(Ended);
    }
}

/// <summary>A cell that reports a tap, with its own object, to a receiver that its owner sets.</summary>
public class selectbase2_root : Component
{
    public Label? m_text;
    public SceneObject? m_MessageTarget;
    [MessageTo(nameof(m_MessageTarget))] public string m_MessageTargetMethod = "";
    [NotAuthored] public int m_index;

    [Message]
    public void OnClick()
    {
        if (m_MessageTarget && m_MessageTargetMethod != "")
            m_MessageTarget.Send(m_MessageTargetMethod, Owner);
    }
}
