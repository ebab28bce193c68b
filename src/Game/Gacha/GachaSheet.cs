using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>
/// The stamp sheet of a gacha, as a page drives it through <see cref="ADVGacha"/>. Rows and columns count from 1.
/// The screen adds it to a copy of the sheet's template; the bundle "sheet_lamp" is an example.
/// </summary>
public class GachaSheet : Component
{
    /// <summary>The tween groups of a cell: being stamped, and having its stamp.</summary>
    const int Stamping = 1, Stamped = 4;

    /// <summary>In the name of a cell's parent, followed by the cell's number.</summary>
    const string CellPrefix = "position";

    /// <summary>False while the next sheet is being prepared.</summary>
    public static bool isChangeOK = true;

    /// <summary>From the showing of a sheet until it has gone out of sight.</summary>
    public static bool isDsplaySheet;

    [NotAuthored] public int m_sheetItemRows, m_sheetItemCols;

    /// <summary>Runs when the sheet has gone out of sight.</summary>
    [NotAuthored] public Action? DispOffAct;

    [NotAuthored] public bool isOnOff;

    TweenCtrl? twcPanel;
    TweenCtrl2? twcComp;

    /// <summary>By the cell's number - 1.</summary>
    TweenCtrl2?[] twc2Item = [];

    Button? changeButton;

    static GachaSheet() => World.ResetsStaticsOf(typeof(GachaSheet));

    public enum Change { None, Offered, Automatic }

    /// <summary>Whether a sheet with these stamps may be changed, or must be.</summary>
    public static Change ChangeOf(Json sheetjson)
    {
        var cells = sheetjson.GetArray("sheet_items")?.Items ?? [];
        if (JsonUtil.GetInt(sheetjson, "is_choose_next_sheet") == 0)
            return cells.Count == 0 ? Change.Automatic : Change.None;
        int stamped = cells.Count(cell => JsonUtil.GetInt(cell, "is_stamped") != 0);
        int automaticFrom = JsonUtil.GetInt(sheetjson, "update_auto");
        if (stamped == cells.Count || (automaticFrom >= 1 && stamped >= automaticFrom))
            return Change.Automatic;
        return stamped >= JsonUtil.GetInt(sheetjson, "update_min") ? Change.Offered : Change.None;
    }

    /// <param name="functionName">The message that the change button sends to the object of <paramref name="mb"/>.</param>
    public void Init(Json sheetjson, Component mb, string functionName)
    {
        m_sheetItemRows = JsonUtil.GetInt(sheetjson, "sheet_rows");
        m_sheetItemCols = JsonUtil.GetInt(sheetjson, "sheet_cols");
        changeButton = Owner.GetBelow<Button>();
        changeButton?.Tap.Add(new Binding { Target = mb.Owner, Method = functionName });
        twcPanel = Get<TweenCtrl>();
        var controls = Owner.GetAllBelow<TweenCtrl2>();
        twc2Item = new TweenCtrl2?[controls.Count];
        foreach (var control in controls)
        {
            if (control.Owner.Name == "anim_comp")
                twcComp = control;
            else if (CellNumberIn(control.Owner.Parent!.Name) is >= 1 and var number && number <= twc2Item.Length)
                twc2Item[number - 1] = control;
        }
    }

    /// <summary>Shows or hides the change button. Returns true if the sheet must be changed now.</summary>
    public bool SetChangeButtonStatus(Json? sheetjson)
    {
        if (sheetjson == null)
            return false;
        var change = ChangeOf(sheetjson);
        DispChangeButton(change == Change.Offered);
        return change == Change.Automatic;
    }

    public virtual void DispChangeButton(bool b) => changeButton?.Owner.Active = b;

    public virtual void Disp(bool b)
    {
        isOnOff = b;
        twcPanel?.Play(b ? TweenGroup.In : TweenGroup.Out);
        if (b)
            isDsplaySheet = true;
        else
            StartTask(FinishHiding());
    }

    /// <summary>Shows a cell's stamp; the action runs a frame later, also for a cell that does not exist.</summary>
    public virtual void SetIcon(int r, int c, Action? act)
    {
        StartTask(Steps());

        IEnumerator Steps()
        {
            yield return null;
            CellAt(r, c)?.Play(Stamped);
            act?.Invoke();
        }
    }

    /// <summary>Stamps a cell before the player's eyes.</summary>
    public virtual void GetEffect(int r, int c) => CellAt(r, c)?.Play(Stamping);

    /// <summary>Something on it moves, or the next sheet is being fetched.</summary>
    public virtual bool IsExec() =>
        twcPanel?.IsExec() == true || twcComp?.IsExec() == true || twc2Item.Any(cell => cell?.IsExec() == true) || !isChangeOK;

    /// <summary>0 for a name without one.</summary>
    static int CellNumberIn(string name)
    {
        int start = name.IndexOf(CellPrefix, StringComparison.Ordinal);
        return start >= 0 && int.TryParse(name.AsSpan(start + CellPrefix.Length), CultureInfo.InvariantCulture, out int number) ? number : 0;
    }

    TweenCtrl2? CellAt(int r, int c) => r < 1 || c < 1 ? null : twc2Item.ElementAtOrDefault(c + m_sheetItemCols * (r - 1) - 1);

    IEnumerator FinishHiding()
    {
        while (IsExec())
            yield return null;
        DispOffAct?.Invoke();
        isDsplaySheet = false;
    }
}
