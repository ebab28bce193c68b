using System.Collections;

namespace GlassTide;

// The draw request and its reply. It runs beside the presentation, which hears of it twice: when the cards are known, and when they are loaded.
public partial class GachaTopGUI
{
    const int NotEnoughCurrency = 4028;

    /// <summary>The drawn cards, in the order of the reveal.</summary>
    readonly List<dropitem> list = [];

    readonly List<dropChara> getCharas = [];

    /// <summary>False from the start of a draw until the list has been rebuilt.</summary>
    bool isGachasUpdated;

    /// <summary>Edits the reply of a draw. The gallery and tests use it for what the local draw never gives: several cards, a character, a sheet.</summary>
    [NotAuthored] public Action<Json>? AmendDraw { get; set; }

    /// <summary>What a draw's status means; a refused payment names the currency.</summary>
    public static MsgDlgCore.TextData? DrawErrorText(int status, string requiredItem)
    {
        if (status != NotEnoughCurrency)
            return ErrDlg.FindSAErr(status);
        string currency = requiredItem switch { Jewel => "jewel", SupportPoint => "supportp", _ => "eventp" };
        return ErrDlg.FindSAErr($"sa_error_4028_gacha_{currency}", status);
    }

    IEnumerator _Gacha(Action preact, Action act)
    {
        isGachasUpdated = false;
        list.Clear();
        getCharas.Clear();
        newcharacount = 0;
        lastsheetjson = null;
        var gacha = FindGachaData(m_selectedGachaID)!;
        bool fever = gacha.m_isFever && m_selectedGachaType == nameof(selectTabNo.Special);
        yield return Call(Service.gacha(m_selectedGachaID, fever, gacha.m_requireItemId, gacha.m_requireItemCount));

        hasDrawn = epSt == 0;
        var reply = (hasDrawn ? Json.Parse(epTxt) : null) ?? new();
        if (hasDrawn)
        {
            AmendDraw?.Invoke(reply);
            SaveTutorial();
            ReadDraw(reply, gacha, fever);
        }
        else
        {
            yield return Dialogs.Error(DrawErrorText(epSt, m_requireItemId));
            if (tutoProg != null)
            {
                SceneObject.Find("gachaScrCtrl")?.Active = false;
                SceneLoader.GoHomeWithLogin();
                yield break;
            }
        }
        preact();

        if (list.Count > 0)
        {
            foreach (var card in list)
                yield return InitAddTexturesSync(card.id);
            yield return resultSheet(reply);
        }
        act();
        m_premium1Dlg.Owner.Active = false;

        while (isSavingTutorial)
            yield return null;
        yield return RefreshList();
        isGachasUpdated = true;
    }

    /// <summary>Fills <see cref="list"/> and <see cref="getCharas"/>, and tells the script about the draw.</summary>
    void ReadDraw(Json reply, Gacha gacha, bool fever)
    {
        var forScript = reply.Copy();
        var rewards = Entries(forScript, "rewards");
        foreach (var (index, entry) in rewards.Index())
        {
            if (ReadDrawnCard(entry, index) is not { } card)
                continue;
            list.Add(card);
            entry["rare"] = (int)card.rea;
        }
        foreach (string chara in rewards.Where(entry => entry.GetText("reward_type") == "chara").Select(entry => entry.GetText("name")))
            if (list.Find(card => !card.isSUB && PersonalityInfo.Find(card.id)!.m_cid == chara) is { } bringer)
                getCharas.Add(new(bringer.id, bringer.cardAdditionalInfo));
        list.Sort(SortByRarity);

        forScript["rewards"] = Json.Array(rewards);
        forScript["old_is_fever"] = fever;
        forScript["gacha_data"] = gacha.m_json;
        m_ADVGacha.SetGachaJson(forScript);
    }
}
