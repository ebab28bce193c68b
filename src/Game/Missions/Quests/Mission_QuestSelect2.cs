namespace GlassTide;

/// <summary>The quests of one chapter or story event.</summary>
public partial class Mission_QuestSelect2 : Component
{
    public const string Scene = "Mission_QuestSelect2";
}
