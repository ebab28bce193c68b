using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>Answers as a list that scrolls. It lies on the grid of its rows, below a scroll view; a row's name is its number.</summary>
public class ADVSelCtrl : ChoiceCtrl
{
    const int RowsInView = 4;

    /// <summary>A row: its first label takes the text, its first button the tap.</summary>
    [Required] public SceneObject selObj = null!;

    public Colour textCol = Colour.White;

    /// <summary>0 takes the size of the row's label.</summary>
    public int textSz;

    /// <summary>Who receives the chosen number, and by which message.</summary>
    public SceneObject? target;
    public string functionName = "";

    /// <summary>With one, only presses that begin inside it choose a row.</summary>
    public TouchArea? checkCollider;

    bool outOfBounds;

    /// <summary>There is a row or a return button to press.</summary>
    public bool HasChoices => Owner.Children.Count > 0 || HasReturnButton;

    public void Set(string[] strs)
    {
        for (int i = 0; i < strs.Length; i++)
            WriteBuiltIn(AddRow(i, null), strs[i]);
        // A short list stands on the view's lower edge, close to the question.
        Show(strs.Length < RowsInView ? Pivot.Bottom : Pivot.Top);
    }

    /// <summary>Like <see cref="Set"/>, in looks that the page has loaded; false, and nothing is built, if one of them is missing.</summary>
    /// <param name="jv_extparams">As an array it takes the place of the texts: an entry for each row, which fills the row's objects by name.</param>
    public bool SetA(string[] strs, Dictionary<string, SceneObject?> dicLdAS, string? selAsset, string? retAsset, Json? jv_extparams)
    {
        if (!TryFind(dicLdAS, selAsset, out var rowLook) || !TryFind(dicLdAS, retAsset, out var returnLook))
            return false;
        MakeReturnButton(returnLook);
        var entries = jv_extparams is { Kind: JsonKind.Array } ? jv_extparams : null;
        for (int i = 0; i < (entries?.Count ?? strs.Length); i++)
        {
            if (entries != null)
                AddRow(i, rowLook, entries[i].GetArray("lineparams"));
            else if (!rowLook)
                WriteBuiltIn(AddRow(i, null), strs[i]);
            else if (AddRow(i, rowLook).GetAllBelow<Label>().FindLast(label => label.Owner.Name.Contains("main")) is { } main)
                Write(main, strs[i], main.Colour, (int)main.Size);
        }
        Show(Pivot.Top);
        return true;
    }

    public void Reset()
    {
        foreach (var row in Owner.Children.ToArray())
            row.DestroyNow();
        RemoveReturnButton();
        Switch(false);
    }

    [Message]
    public void CBButton(SceneObject obj)
    {
        if (!outOfBounds)
            Report(int.Parse(obj.Name, CultureInfo.InvariantCulture));
    }

    protected override void OnReturn() => Report(Return);

    protected override void OnCreated() => Switch(false);

    SceneObject AddRow(int index, SceneObject? look, Json? lineparams = null)
    {
        var row = MakeAnswer(look, selObj, Owner);
        var button = row.GetBelow<Button>(inactiveToo: true);
        // Before anything is renamed: the page knows the names of its asset.
        if (look && lineparams != null)
            foreach (var line in lineparams.Items)
                if (Named(row, line.GetText("objectname")) is { } part)
                    Fill(part, line);
        row.Name = $"{index:0000}";
        row.LocalPosition = Vector3.Zero;
        row.LocalRotation = Quaternion.Identity;
        if (button)
        {
            button.Owner.Name = row.Name;
            button.Pressed += CheckPress;
            Hear(button, nameof(CBButton));
        }
        return row;
    }

    static SceneObject? Named(SceneObject item, string name) =>
        item.Name == name ? item : item.Children.Select(child => Named(child, name)).FirstOrDefault(found => found);

    static void Fill(SceneObject part, Json line)
    {
        if (line["text"] is { Kind: JsonKind.Text } text && part.Get<Label>() is { } label)
            label.Text = text.Text;
        // 0 and 2 show the object, 1 and 3 hide it; 2 switches its button off.
        if (line["active"] is not { Kind: JsonKind.Number, Long: >= 0 and <= 3 and var state })
            return;
        part.Active = state is 0 or 2;
        if (part.Active && part.Get<Button>() is { } button)
            button.Enabled = state == 0;
    }

    void WriteBuiltIn(SceneObject row, string text)
    {
        if (row.GetBelow<Label>() is { } label)
            Write(label, text, textCol, textSz != 0 ? textSz : (int)label.Size);
    }

    static void Write(Label label, string text, Colour colour, int size)
    {
        label.Text = "";
        var layout = new ADVTextFunc { area = label, textCol = colour, textSize = size };
        layout.SetText(text);
        layout.TextOut(force1Line: true, infiniteLine: false);
        new ADVTextSel { area = label }.CreateUILabels(layout.lineLst);
    }

    void Show(Pivot origin)
    {
        Switch(true);
        Get<Grid>()?.PlaceNow();
        Get<UIGridEx>()?.Reposition();
        if (Owner.GetAbove<ScrollView>() is not { } view)
            return;
        view.Origin = origin;
        view.Reset();
    }

    /// <summary>An empty view would still swallow the taps that are meant for what lies below it.</summary>
    void Switch(bool on)
    {
        Enabled = on;
        if (Owner.GetAbove<ScrollView>() is not { } view)
            return;
        view.Enabled = on;
        if (view.VerticalBar)
            view.VerticalBar.Owner.Active = on;
    }

    void CheckPress(bool down)
    {
        if (down && checkCollider)
            outOfBounds = Pointer.Current?.On(checkCollider.Owner) is not { } point || !checkCollider.Contains(point);
    }

    void Report(int choice)
    {
        if (target)
            target.Send(functionName, choice);
    }
}
