using System.Collections;

namespace GlassTide;

// Other partners for a normal talk: three new ones in another place, or one whom the player calls.
public partial class CommuSelCtrl3
{
    /// <summary>The use item that pays for a change of place.</summary>
    const string ShuffleItem = "commu_shuffle";

    const string Cp = "cp";

    /// <summary>The tag of objects that are hidden while the picker of a character is open.</summary>
    const string HiddenUnderPicker = "DisableInShop";

    const int Yes = 1;

    [Required] public BtnElem_MyPageMenu btnCall = null!, btnShuffle = null!;

    /// <summary>The called character; empty while the list is the fetched one.</summary>
    string nomination = "";

    int CallCost => JsonUtil.GetInt(jobj, "call_require_count");

    [Message]
    public void CBBtn(SceneObject go)
    {
        if (!btnActive || !IsPicking || !CanAct)
            return;
        if (go.Name == "button_change")
            StartTask(Interrupt(ChangePlace()));
        else if (go.Name == "button_chara")
            StartTask(Interrupt(CallPartner()));
    }

    public override void DispNominationErrDialog(string cid, Action act)
    {
        int talk = boost_scale * TalkCost(cid);
        StartTask(Ask("commutop_2_2", [ParamWatcher.GetUseItemCountOwn(Cp), CallCost, talk, CallCost + talk], _ => act()));
    }

    IEnumerator ChangePlace()
    {
        string item = ParamWatcher.GetUseItemName(ShuffleItem), name = ParamWatcher.GetItemNameStr(item);
        int needed = ParamWatcher.GetUseItemCount(ShuffleItem), owned = ParamWatcher.GetUseItemCountOwn(item);
        if (owned < needed)
        {
            yield return Ask("commutop_3", [owned, needed, name]);
            yield break;
        }
        bool isWanted = false;
        yield return Ask("commutop_0", [owned, owned - needed, needed, name], button => isWanted = button == Yes);
        if (!isWanted)
            yield break;
        yield return CoverPage();
        DestCommunities();
        yield return ShuffleSA();
        if (jobj == null)
            GoBack();
        else
            yield return ChangeCommunities();
    }

    /// <summary>Pays and fetches a new list. If paying fails the old list stays; if the player gives up on the new one there is none.</summary>
    IEnumerator ShuffleSA()
    {
        yield return Run(Service.item_use(ShuffleItem, null, null));
        if (epSt != 0)
        {
            yield return ErrDlg.OpenSAErr(epSt);
            yield break;
        }
        MergeReply();
        jobj = null;
        nomination = "";
        bool tries = true;
        while (tries)
        {
            // Only the list is asked for again: the change is paid.
            yield return StartSA();
            if (epSt == 0)
                yield break;
            var text = ErrDlg.FindSAErr(epSt)!;
            text.m_button1 = "閉じる";
            text.m_button2 = "リトライ";
            yield return Dialogs.Error(text, button => tries = button == Retry);
        }
    }

    IEnumerator CallPartner()
    {
        int owned = ParamWatcher.GetUseItemCountOwn(Cp);
        if (jobj!.GetText("call_item_type") == Cp && owned < CallCost)
        {
            yield return Ask("commutop_4", [owned, CallCost]);
            yield break;
        }
        string? called = null;
        yield return OpenPicker(answer => called = answer);
        if (called == CharacterPicker.Shortcut)
            NotifySC();
        else if (string.IsNullOrEmpty(called))
            yield return Wipe(Loader.FadeIn);
        else
        {
            DestCommunities();
            nomination = called;
            jobj["communities"] = Json.Array(called);
            jobj["nomination"] = true;
            yield return CoverPage(0);
            Loader.FadeIn(0);
            yield return ChangeCommunities();
        }
    }

    /// <summary>Lays the picker over the screen until it answers. The wipe is closed afterwards.</summary>
    IEnumerator OpenPicker(Action<string?> answered)
    {
        yield return Wipe(Loader.FadeOut);
        var hidden = Owner.Root.GetAllBelow<Panel>().Select(panel => panel.Owner).Where(item => item.Tag == HiddenUnderPicker).ToList();
        hidden.ForEach(item => item.Active = false);
        strNomination = nomination;
        hsDisables = [.. (jaCommunities?.Items ?? []).Select(CharaOf)];
        hsDisables.UnionWith(ParamWatcher.charas?.Keys.Where(cid => JsonUtil.GetInt(RecordOf(cid), "level") == 0) ?? []);
        SceneObject? picker = null;
        CardFilter.s_CardFilterMode = CardFilter.CharaSelectMode.CM_COMMUCALL;
        CardFilter.s_startAct = (_, _) => Loader.FadeIn(FadeTime);
        CardFilter.s_retAct = (root, answer) =>
        {
            picker = root;
            answered(answer);
        };
        Scenes.LoadAdditive(CardFilter.Scene);
        while (!picker)
            yield return null;
        yield return Wipe(Loader.FadeOut);
        Scenes.Unload(CardFilter.Scene);
        JoinShortcuts();
        hidden.ForEach(item => item.Active = true);
    }

    IEnumerator ChangeCommunities()
    {
        SetCommuAreaPlace(jobj!.GetText("mst_community_area_id"));
        yield return SetUpFx();
        AwaitFadeIn();
        Traits.StartPage();
    }

    static IEnumerator Wipe(Action<float> fade)
    {
        fade(FadeTime);
        while (Loader.IsFadeExec())
            yield return null;
    }
}
