namespace GlassTide;

/// <summary>The filter of the card list, which also serves as a picker of characters.</summary>
public partial class CardFilter : Component
{
    public const string Scene = "CardFilter2", ObjectName = "CardFilter";

    public static CharaSelectMode s_CardFilterMode;
    public static Action<SceneObject, string?>? s_retAct, s_startAct;

    static CardFilter() => World.ResetsStaticsOf(typeof(CardFilter));

    /// <summary>The names are part of settings keys.</summary>
    public enum CharaSelectMode
    {
        CM_NORMAL, CM_BOOSTERDECK, CM_MASTER, CM_MATERIAL, CM_SALE, CM_EXCHANGE, CM_DEPOTIN, CM_DEPOTOUT, CM_MODELDECK, CM_PROPERTYSELECT,
        CM_SUB_NORMAL, CM_SUB_MAIN, CM_SUB_MASTER, CM_SUB_MATERIAL, CM_SUB_SALE, CM_SUB_EXCHANGE, CM_COLLECTION, CM_GIFT, CM_CADEDIT,
        CM_COMMUCALL, CM_HOMEDECK, CM_SUB_COLLECTION,
    }
}
