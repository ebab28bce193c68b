/*
 * Runs the gallery's pages of interface controls with small components that keep no state in
 * common. KitPicture, KitGroups and KitSheet work from the life-cycle overrides; the others work
 * mainly through [Message] methods, reached by name just as KitTabs sends SetOn and SetOff, so
 * renaming such a method cuts it off from its sender. Controls come from [Required] fields or from
 * a lookup on or below the component's own object, and are used without a null check.
 */
using System.Collections;
using System.Numerics;

namespace GlassTide.Gallery;

// The components that drive the gallery's pages of the interface kit.

/// <summary>Shows the picture of a bundle.</summary>
sealed class KitPicture : Component
{
    public string Bundle = "";

    protected override void OnStarted() => StartTask(Load());

    /// <summary>
    /// The bundle's name serves twice: for the file to open and for the texture inside it. Each
    /// request is yielded before its Result is read, and the bundle is closed only once the widget
    /// has its texture.
    /// </summary>
    IEnumerator Load()
    {
        var opened = Engine.Bundle.Open(Path.Combine(Folders.Program, "AssetBundles", Engine.Bundle.FileName(Bundle)));
        yield return opened;
        var picture = opened.Result!.Load<Texture>(Bundle);
        yield return picture;
        Get<TextureWidget>()!.Texture = picture.Result;
        opened.Result.Close();
    }
}

/// <summary>Says what a control is doing; it comes in by itself.</summary>
sealed class KitGroups : Component
{
    [Required] public TweenCtrl2? Control;

    protected override void OnStarted() => Control!.Play(1);

    protected override void OnUpdate() => Get<Label>()!.Text = $"グループ {Control!.curGN}　{(Control.IsExec() ? "再生中" : "停止")}";
}

sealed class KitLocks : Component
{
    [Required] public BtnOpe? Order;
    [Required] public SceneObject? Ticket;

    /// <summary>
    /// All three start false, and each message flips its own flag before applying it. They are
    /// independent: LockAll leaves isShopLocked alone, so the next LockShop goes on from the shop's
    /// last state.
    /// </summary>
    bool isAllLocked, isShopLocked, isExpired;

    [Message] void Answer() => Order!.ReleaseAutoDisable();

    [Message]
    void LockAll()
    {
        isAllLocked = !isAllLocked;
        BtnHolder.SetActiveAll(!isAllLocked);
    }

    [Message]
    void LockShop()
    {
        isShopLocked = !isShopLocked;
        BtnHolder.SetActiveLate("shop", !isShopLocked);
    }

    [Message]
    void Expire()
    {
        isExpired = !isExpired;
        foreach (var colours in Ticket!.GetAllBelow<UIWidgetDisabledColor>())
            if (isExpired)
                colours.SetDisabledColor();
            else
                colours.ResetColor();
    }
}

/// <summary>Takes a tapped item out of its grid, and puts all back.</summary>
sealed class KitShelf : Component
{
    [Message]
    void Take(SceneObject item)
    {
        item.Active = false;
        Grid.repositionNow = true;
    }

    [Message]
    void Refill()
    {
        foreach (var item in Grid.Owner.Children)
            item.Active = true;
        Grid.repositionNow = true;
    }

    UIGridEx Grid => Owner.GetBelow<UIGridEx>()!;
}

sealed class KitPages : Component
{
    [Required] public UICenterOnChildEx? Pager;
    [Required] public SceneObject? Back, Next;
    [Required] public Label? Place;

    [Message] void TurnBack() => Pager!.PageBack(0);
    [Message] void TurnOn() => Pager!.PageNext(0);

    [Message]
    void OnRecenterFinished()
    {
        // The position decides which arrows show: -1 gives only Next, 0 gives both, 1 or more only
        // Back, and anything below -1 neither.
        int position = Pager!.GetPagePostion();
        (Back!.Active, Next!.Active) = (position >= 0, position is -1 or 0);
        // pageIndex counts items from zero: at 4, with four items on the page, the text reads 5 〜
        // 8.
        Place!.Text = $"{Pager.pageIndex + 1} 〜 {Pager.pageIndex + Pager.GetItemCountOnPage()} 枚目 ／ {Pager.ActiveChildCount()} 枚";
    }
}

/// <summary>Lists what the cells tell; one that is carried upwards goes to the front.</summary>
sealed class KitCells : Component
{
    readonly Queue<string> lines = [];
    int front;

    [Required] public UIGridEx? Grid;

    [Message] void OnPrePressItem(SceneObject cell) => Note("触れた", cell);
    [Message] void OnPressItem(SceneObject cell) => Note("タップ", cell);
    [Message] void OnReleaseItem(SceneObject cell) => Note("離した", cell);
    [Message] void OnLongPressItem(SceneObject cell) => Note("長押し", cell);
    [Message] void OnDragPressItem(SceneObject cell) => Note("持ち上げた", cell);

    [Message]
    void OnLongReleaseItem(SceneObject cell)
    {
        Note("置いた", cell);
        // Names count downwards, 99998 for the first cell and 99997 for the second, so the latest
        // has the smallest. The height must be read before the grid is asked to lay its cells out
        // again, which happens for a cell carried too low as well.
        if (cell.LocalPosition.Y > 40)
            cell.Name = $"{99999 - ++front}";
        Grid!.repositionNow = true;
    }

    void Note(string what, SceneObject cell)
    {
        lines.Enqueue($"{cell.GetBelow<Label>()!.Text}：{what}");
        if (lines.Count > 4)
            lines.Dequeue();
        Get<Label>()!.Text = string.Join("\n", lines);
    }
}

sealed class KitTabs : Component
{
    [Required] public tab_sub[] Tabs = [];
    [Required] public Label? Words;

    int backs;

    /// <summary>
    /// Opens the first tab through the same path as a click, so Tabs needs at least one entry.
    /// </summary>
    protected override void OnStarted() => OnClickTab(Tabs[0].Owner);

    [Message]
    void OnClickTab(SceneObject chosen)
    {
        foreach (var tab in Tabs)
            tab.Owner.Send(tab.Owner == chosen ? "SetOn" : "SetOff");
        Words!.Text = $"「{chosen.Get<tab_sub>()!.m_Label!.Text}」を開いています";
    }

    [Message] void Back() => Words!.Text = $"もどる　{++backs} 回目";
}

sealed class KitQuake : Component
{
    [Message] void Rumble() => Get<CameraShake2>()!.DoShake(-1, .015f, 40);
}

/// <summary>Gives its widget a sheet of eight tiles, on which a light goes round.</summary>
sealed class KitSheet : Component
{
    const int Tile = 96;

    protected override void OnCreated()
    {
        var pixels = new byte[Tile * 4 * Tile * 2 * 4];
        for (int i = 0; i < pixels.Length / 4; i++)
        {
            // The first 96 rows of the array hold frames 4 to 7 and the last 96 hold frames 0 to
            // 3.
            int x = i % (Tile * 4), y = i / (Tile * 4), frame = x / Tile + (1 - y / Tile) * 4;
            for (int shard = 0; shard < 8; shard++)
            {
                var (sin, cos) = MathF.SinCos(shard * MathF.Tau / 8);
                var away = Vector2.Abs(new Vector2(x % Tile - Tile / 2 - 32 * sin, y % Tile - Tile / 2 + 32 * cos));
                // A shard is a diamond, full up to a distance of 10 and gone at 11. The shard
                // whose number equals the frame has light 1, and each one behind it loses a ninth:
                // in frame 0, shard 7 gives (0 - 7 + 8) % 8 = 1, thus 8/9. The added 8 keeps the
                // remainder from going negative.
                float light = Math.Clamp(11 - away.X - away.Y, 0, 1) * (1 - (frame - shard + 8) % 8 / 9f);
                if (light > 0)
                    pixels.AsSpan(i * 4, 4).Fill((byte)(255 * light));
            }
        }
        var texture = new Texture("sheet", Tile * 4, Tile * 2, pixels);
        Get<TextureWidget>()!.Texture = texture;
        texture.Release();
    }
}
