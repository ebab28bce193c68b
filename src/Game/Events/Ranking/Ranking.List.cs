using System.Collections;
using System.Numerics;

namespace GlassTide;

// What the lists of all modes share: the refresh, the paging cells and the pictures of the rows.
public partial class Ranking
{
    const int m_ExchangeDispMax = 10;

    /// <summary>The grid sorts by name, and these come before and after all rows.</summary>
    const string UpperCellName = "000000000000", LowerCellName = "999999999999";

    [Required] public TexHolder texhdr = null!;
    [Required] public SceneObject UpperCell = null!, LowerCell = null!;

    /// <summary>Shown in place of a list without rows.</summary>
    [Required] public SceneObject EmptyNotice = null!;

    /// <summary>The rows of the page that still wait for their picture.</summary>
    readonly Queue<ranking_button_texelem> lstItem = [];

    UIGridEx m_ListGrid = null!;
    IReadOnlyList<Json> accountsArray = [];
    bool isExistHigher, isExistLower;
    int m_ExchangeDispTopIndex;

    IEnumerable<(int Index, Json Item)> Page => accountsArray.Index().Skip(m_ExchangeDispTopIndex).Take(m_ExchangeDispMax);

    [Message]
    public void OnclickUpperLowerRanking(SceneObject go)
    {
        if (!CanAct)
            return;
        bool isUpper = go.Name == UpperCellName;
        if (mode.HasPages)
            m_ExchangeDispTopIndex += isUpper ? -m_ExchangeDispMax : m_ExchangeDispMax;
        else
            AskForNeighbours(isUpper);
        StartTask(_resetSub(isUpdate: !mode.HasPages));
    }

    protected override void OnUpdate()
    {
        while (!texhdr.IsDL() && lstItem.TryDequeue(out var row))
            LoadPicture(row);
    }

    /// <summary>A coroutine that shows the list anew, with a request if <paramref name="isUpdate"/> is set.</summary>
    IEnumerator _resetSub(bool isUpdate)
    {
        isLoading = true;
        yield return BuildList(isUpdate);
        RisingRow.Play(m_ListGrid.Owner);
        isLoading = false;
    }

    IEnumerator BuildList(bool isUpdate)
    {
        yield return mode.Fetch(isUpdate);
        if (mode.HasPages)
        {
            // A list that has shrunk may end before the page that was open.
            int lastPage = Math.Max(0, accountsArray.Count - 1) / m_ExchangeDispMax * m_ExchangeDispMax;
            m_ExchangeDispTopIndex = Math.Clamp(m_ExchangeDispTopIndex, 0, lastPage);
            isExistHigher = m_ExchangeDispTopIndex != 0;
            isExistLower = m_ExchangeDispTopIndex != lastPage;
        }
        // The cell that was tapped is still handling its click in this frame.
        yield return null;
        initSub();
    }

    void initSub()
    {
        mineGO = null;
        lstItem.Clear();
        ListTools.Clear(m_ListGrid.Owner);
        if (isExistHigher)
            AddPagingCell(UpperCell, UpperCellName, "前へ");
        mode.AddRows();
        if (isExistLower)
            AddPagingCell(LowerCell, LowerCellName, "後へ");
        EmptyNotice.Active = accountsArray.Count == 0;
        m_ListGrid.onReposition = () =>
        {
            m_ListGrid.onReposition = null;
            m_ListView.MoveTo(Vector2.Zero);
            if (mineGO && mineRank != 1)
                ListTools.CentreOn(m_ListView, mineGO);
        };
        m_ListGrid.Reposition();
    }

    void AddPagingCell(SceneObject template, string name, string text)
    {
        var cell = AddRow<bottom_root>(template, name);
        cell.EventTerget = Owner;
        if (mode.HasPages)
            cell.m_text.Text = text;
    }

    T AddRow<T>(SceneObject template, string name) where T : Component
    {
        var row = template.Copy(m_ListGrid.Owner);
        row.Name = name;
        return row.Get<T>()!;
    }

    T AddPictureRow<T>(SceneObject template, string name) where T : ranking_button_texelem
    {
        var row = AddRow<T>(template, name);
        row.m_root = this;
        lstItem.Enqueue(row);
        return row;
    }

    /// <summary>The row keeps the use of the texture that the download counts, until it is destroyed.</summary>
    void LoadPicture(ranking_button_texelem row)
    {
        if (!row || row.texname is not { Length: > 0 } name)
            return;
        texhdr.DL(name, texture =>
        {
            if (row && texture != null)
                row.SetTex(texture);
            else
                texhdr.Dest(name);
        });
    }
}
