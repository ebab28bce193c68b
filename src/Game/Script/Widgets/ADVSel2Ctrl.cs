using System.Globalization;
using System.Numerics;

namespace GlassTide;

/// <summary>Answers as buttons: up to three at the scene's anchors, or any number where the page puts them. The first tap closes them all.</summary>
public class ADVSel2Ctrl : ChoiceCtrl
{
    /// <summary>A button, with an <see cref="ADVSel2"/> at its root.</summary>
    [Required] public SceneObject selTemplate = null!;

    /// <summary>The anchors for one, two and three buttons. What a page places counts from the parent of the first.</summary>
    [Required] public SceneObject[] pos1 = [], pos2 = [], pos3 = [];

    readonly List<ADVSel2> sels = [];
    Action<int>? act;

    /// <summary>False if there is nothing to press.</summary>
    /// <param name="jv_ans">A text, or an array of answers; an answer is a text or an array of lines.</param>
    /// <param name="jv_trns">An array with the place of each button, or none.</param>
    /// <param name="act">Receives the number of the button that was pressed, once.</param>
    public bool Set(Json jv_ans, Json? jv_trns, Action<int> act) =>
        Build(jv_ans, jv_trns is { Kind: JsonKind.Array } && (jv_trns.Count > 0 || jv_ans.Kind != JsonKind.Text) ? jv_trns : null, null, act);

    /// <summary>Like <see cref="Set"/>, in looks that the page has loaded. It has to give the places.</summary>
    public bool SetA(Json jv_ans, Json? jv_trns, Dictionary<string, SceneObject?> dicLdAS, string? selAsset, string? retAsset, Action<int> act)
    {
        if (jv_trns is not { Kind: JsonKind.Array } || !TryFind(dicLdAS, selAsset, out var look) || !TryFind(dicLdAS, retAsset, out var returnLook))
            return false;
        if (look && !look.Get<ADVSel2>())
        {
            Log.Warn($"The asset \"{selAsset}\" cannot be an answer button: put an {nameof(ADVSel2)} on its root");
            return false;
        }
        if (!Build(jv_ans, jv_trns, look, act))
            return false;
        MakeReturnButton(returnLook);
        return true;
    }

    public void OnClick(int no)
    {
        var waiting = act;
        Close();
        waiting?.Invoke(no);
    }

    /// <summary>Takes the question back: the buttons go, and nobody is notified of a choice.</summary>
    public void Close()
    {
        foreach (var button in sels)
            if (button)
                button.Close();
        sels.Clear();
        RemoveReturnButton();
        act = null;
    }

    protected override void OnReturn() => OnClick(Return);

    bool Build(Json jv_ans, Json? places, SceneObject? look, Action<int> chosen)
    {
        SceneObject[][] positions = [pos1, pos2, pos3];
        var answers = jv_ans.Kind switch { JsonKind.Text => [jv_ans], JsonKind.Array => jv_ans.Items, _ => [] };
        int count = Math.Min(answers.Count, places?.Count ?? positions.Length);
        act = chosen;
        for (int i = 0; i < count; i++)
        {
            var button = MakeAnswer(look, selTemplate, places != null ? pos1[0].Parent! : positions[count - 1][i]).Get<ADVSel2>()!;
            button.Owner.Name = i.ToString(CultureInfo.InvariantCulture);
            button.ctrl = this;
            button.SetText(answers[i]);
            if (places != null)
                Place(button, places[i]);
            sels.Add(button);
        }
        return count > 0;
    }

    static void Place(ADVSel2 button, Json place)
    {
        var pos = Vector3.Zero;
        var rot = Quaternion.Identity;
        var sc = Vector3.One;
        ADVCmds.GetTrans(place, ref pos, ref rot, ref sc);
        button.Owner.LocalPosition = pos;
        button.Owner.LocalRotation *= rot;
        button.Owner.LocalScale *= sc;
        button.ScaleText(new Vector3(Undo(sc.X), Undo(sc.Y), Undo(sc.Z)));

        static float Undo(float scale) => scale == 0 ? 1 : 1 / scale;
    }
}
