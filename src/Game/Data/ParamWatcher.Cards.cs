namespace GlassTide;

public partial class ParamWatcher
{
    /// <summary>The row of a card, sub card or enemy card as a JSON object that the caller may change.</summary>
    public static Json? GetPersonality(string? id) =>
        mst_persona_array.GetJsonObject(id) ?? mst_subpersona_array.GetJsonObject(id) ?? mst_enemy_persona_array.GetJsonObject(id);
}
