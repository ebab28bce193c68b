namespace GlassTide;

// Some phones garble the letters of a changed text until they are drawn anew. A computer does not.
public partial class ParamWatcher
{
    public static bool requireClearCharacterInfo => false;

    public static void ClearCharacterInfoOfUILabel(Label? ulab) { }
}
