using System.Collections;

namespace GlassTide;

// One member's trait acts in the battle. Each deck remembers whose.
public partial class Mission_FinalCheck
{
    /// <summary>Follows an icon's name when the effect has been used up.</summary>
    public const string SpentIconSuffix = "_disable";

    /// <summary>Stored in place of an owned card's id when the player wants no trait.</summary>
    public const string TraitOff = "__OFF__";

    const int NoPosition = int.MaxValue;

    [Required] public Camera m_GuiCamera = null!;

    static Character_CardDetail? CardDetail => Character_CardDetail.SelectIDInfo.inst;

    string TraitKey => $"MFCTokusei{deckNo}";

    /// <summary>A trait button was tapped: chooses that member's trait and shows it, or switches the chosen one off.</summary>
    [Message]
    public void PropertySelect(chara_data co)
    {
        if (!CanAct || co.Member is not { } member)
            return;
        bool wasChosen = member.Position == deckTokuseiSelectPostion;
        ChooseTrait(wasChosen ? null : member, TraitOff);
        Settings.SetString(TraitKey, deckTokuseiSelectID!);
        if (!wasChosen)
            StartTask(_dispProperty());
    }

    /// <summary>Takes the stored choice, or else the first member with a trait.</summary>
    void RestoreTraitChoice()
    {
        if (!IsMainDeck)
            return;
        string stored = IsTour || !isTourConditionOK ? TraitOff : Settings.GetString(TraitKey);
        if (stored == TraitOff)
        {
            ChooseTrait(null, TraitOff);
            return;
        }
        var candidates = m_Graphs.Select(cell => cell.Member).Where(member => member is { HasTrait: true }).ToList();
        ChooseTrait(candidates.Find(member => member!.OwnedCardId == stored) ?? candidates.FirstOrDefault(), "");
        Settings.SetString(TraitKey, deckTokuseiSelectID!);
    }

    /// <param name="idOfNone">What stands for the owned card when <paramref name="member"/> is null.</param>
    void ChooseTrait(DeckMember? member, string idOfNone)
    {
        deckTokuseiSelectID = member?.OwnedCardId ?? idOfNone;
        deckTokuseiSelectCID = member?.CardId ?? "";
        deckTokuseiSelectPID = member?.CharaId ?? "";
        deckTokuseiSelectPostion = member?.Position ?? NoPosition;
        ti = member?.Trait ?? default;
        tokuseiInfo = member == null ? null : TokuseiInfo.Find(member.Card!.m_tokuseiId);
        foreach (var cell in AllCells)
            cell.ShowChosen(cell.Member?.Position == deckTokuseiSelectPostion);
        foreach (var cell in m_Graphs)
            cell._PreResetGraphProperty();
    }

    /// <summary>Shows on every member which effects of the chosen trait reach them.</summary>
    IEnumerator _initSubProperty()
    {
        if (tokuseiInfo is not { } trait)
            yield break;
        yield return _DownloadTokuseiIconTexture(trait);
        foreach (var cell in m_Graphs)
            cell._SetGraphParaProperty(trait, deckTokuseiSelectPID!, ti, rules);
    }

    static IEnumerator _DownloadTokuseiIconTexture(TokuseiInfo trait)
    {
        foreach (var effect in trait.m_param ?? [])
        {
            // Only an effect with a limit can be used up.
            string[] names = effect.m_limit_reset != 0 ? [effect.m_asset, effect.m_asset + SpentIconSuffix] : [effect.m_asset];
            foreach (string name in names)
                if (effect.m_asset != "" && !TokuseiIconTexture.ContainsKey(name))
                    yield return AssetBundleMan.Download<Texture>(name, icon =>
                    {
                        if (icon != null)
                            TokuseiIconTexture[name] = icon;
                    });
        }
    }

    IEnumerator _dispProperty()
    {
        m_GUIMask.Active = true;
        var icons = StartTask(_initSubProperty());
        if (CardDetail)
            yield return ShowTraitWindow(CardDetail);
        yield return icons;
        m_GUIMask.Active = false;
    }

    IEnumerator ShowTraitWindow(Character_CardDetail detail)
    {
        detail.mask(true);
        detail.DispCardProperty();
        yield return null;
        Character_CardDetail.SelectIDInfo.cname = deckTokuseiSelectCID!;
        Character_CardDetail.SelectIDInfo.ti = ti;
        ShowInterface(false);
        bool isOpen = true;
        detail.DispPropertyWithoutRelic(null, () => isOpen = false);
        while (isOpen)
            yield return null;
        ShowInterface(true);
        detail.mask(false);
    }

    void ShowInterface(bool isVisible)
    {
        m_GuiCamera.Enabled = isVisible;
        GuideWin.s_inst!.winCharCam?.Enabled = isVisible;
    }
}
