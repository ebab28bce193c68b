namespace GlassTide;

/// <summary>The stamp sheet of a gacha, as a page drives it through <see cref="ADVGacha"/>. Rows and columns count from 1.</summary>
public abstract class GachaSheet : Component
{
    public abstract void Disp(bool b);

    public abstract void DispChangeButton(bool b);

    /// <summary>Shows a cell's stamp; the action runs a frame later, also for a cell that does not exist.</summary>
    public abstract void SetIcon(int r, int c, Action? act);

    /// <summary>Stamps a cell before the player's eyes.</summary>
    public abstract void GetEffect(int r, int c);

    /// <summary>Something on it moves, or the next sheet is being fetched.</summary>
    public abstract bool IsExec();
}
