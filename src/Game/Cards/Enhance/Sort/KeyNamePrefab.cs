namespace GlassTide;

#pragma warning disable CS8981 // scene files know its records by this name, all in small letters

/// <summary>A list of keys with their display texts. The template cards/tactics_keys carries the one for the tactics of duels.</summary>
public class KeyNamePrefab : Component
{
    public List<keyname> m_KeyNames = [];

    [SceneRecord]
    public class keyname : CardSort.keyname;
}
