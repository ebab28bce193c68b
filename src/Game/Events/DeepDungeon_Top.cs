namespace GlassTide;

/// <summary>The deep dungeon's screen.</summary>
public partial class DeepDungeon_Top
{
    /// <summary>The state of one level.</summary>
    public class StagesInfo
    {
        public int status;
    }
}
