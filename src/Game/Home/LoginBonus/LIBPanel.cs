using System.Collections;
using System.Globalization;

namespace GlassTide;

/// <summary>The login bonus's week: the days that were counted, and a cell for each day's present.</summary>
public class LIBPanel : Component
{
    /// <summary>The tween groups of a day's cell.</summary>
    public const int ToCome = 0, Receiving = 1, Received = 4;

    /// <summary>For <see cref="SetIcon"/>; any other number means this week.</summary>
    public const int NextWeek = 1;

    const int Days = 7;

    [Required] public Label labText = null!;
    [Required] public TweenCtrl twcPanel = null!;

    /// <summary>One for each day.</summary>
    public TweenCtrl2[] twc2Item = [];
    public TextureWidget[] texItem = [];

    /// <summary>Icons set since the last fill began.</summary>
    [NotAuthored] public int loadCnt;

    /// <summary>By bundle; null for one that has no picture.</summary>
    readonly Dictionary<string, Texture?> dicIconTex = [];

    static Json Bonus => ParamWatcher.loginBonus?.GetObject("login_bonus") ?? new Json();

    /// <summary>The count goes on from week to week.</summary>
    static int Today => (int)Math.Max(0, (Bonus.GetLong("login_count") - 1) % Days);

    /// <summary>A coroutine that writes the counts and fills in this week.</summary>
    public IEnumerator SetData(Action? act)
    {
        labText.Text = string.Format(CultureInfo.InvariantCulture, "通算ログイン  {0,4}日目\n週間ログイン  {1,4}日目",
            Bonus.GetLong("total_login_count"), Bonus.GetLong("login_count"));
        yield return Fill(isNextWeek: false, act);
    }

    public void SetIcon(int n, Action? act) => StartTask(Fill(n == NextWeek, act));

    public void Disp(bool b) => twcPanel.Play(b ? TweenGroup.In : TweenGroup.Out);

    public bool IsExec() => twcPanel.IsExec() || Array.Exists(twc2Item, day => day.IsExec());

    public void GetEffect()
    {
        twc2Item[Today].Play(Receiving);
        EffectAttach.PlayInChildren(twc2Item[Today].Owner, Receiving, nolink: false, null);
    }

    protected override void OnDestroyed()
    {
        foreach (var icon in dicIconTex.Values)
            icon?.Release();
        dicIconTex.Clear();
    }

    IEnumerator Fill(bool isNextWeek, Action? act)
    {
        loadCnt = 0;
        yield return null;
        if (Bonus.GetArray(isNextWeek ? "next_rewards" : "current_rewards") is { } rewards)
        {
            for (int day = 0; day < Days; day++)
                if (day < rewards.Count)
                    yield return ShowIcon(texItem[day], rewards[day].GetText("assetname"));
                else
                    texItem[day].Texture = null;
            for (int day = 0; day < Days; day++)
                twc2Item[day].Play(!isNextWeek && day < Today ? Received : ToCome);
        }
        act?.Invoke();
    }

    IEnumerator ShowIcon(TextureWidget cell, string bundle)
    {
        if (bundle.Length > 0 && !dicIconTex.ContainsKey(bundle))
        {
            var loader = SceneLoader.s_inst!;
            yield return loader.LoadAsset<Texture>(bundle, null);
            dicIconTex[bundle] = loader.loadedAsset as Texture;
        }
        cell.Texture = dicIconTex.GetValueOrDefault(bundle);
        loadCnt++;
    }
}
