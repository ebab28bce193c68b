namespace GlassTide;

// The slots as they go to the game service with the decks.
public static partial class BoosterDeck
{
    public static EndPoints.decksave_arg.BoostCard[]? GetDeckSaveArgs(string? mst_chara_id) =>
        GetChara(mst_chara_id)?.ToArgClassesForDeckSave();

    public partial class Chara
    {
        /// <summary>Null, never empty, when nothing is worn.</summary>
        public EndPoints.decksave_arg.BoostCard[]? ToArgClassesForDeckSave() => Worn?.Any() != true ? null
            : [.. Worn.Select(persona => new EndPoints.decksave_arg.BoostCard
            {
                persona_id = persona.m_persona_id, position = persona.m_position,
            })];
    }
}
