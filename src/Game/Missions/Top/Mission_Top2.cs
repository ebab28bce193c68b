namespace GlassTide;

/// <summary>The mission top: the lists of chapters, events and tours.</summary>
public partial class Mission_Top2 : Component;
