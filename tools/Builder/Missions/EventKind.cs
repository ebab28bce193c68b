using static GlassTide.Mission_Top2;

namespace GlassTide.Builder;

/// <summary>The words that all events of one kind share, on their banners and their information pages.</summary>
sealed record EventKind(EventWay Way, string Caption, string Button, string Rule)
{
    static readonly EventKind[] All =
    [
        new(EventWay.Talks, "おしゃべり", "会いにいく", "相手をえらんで、おしゃべりをします。つづけると、カードや品物ももらえます。"),
        new(EventWay.Quests, "物語イベント", "任務をえらぶ", "任務をえらんで出撃します。無事に帰ってきた仲間は、生還メダルをもらえます。"),
        new(EventWay.OwnScene, "催し", "はじめる", ""),
        new(EventWay.Duel, "手合わせ", "挑戦する", "相手をえらんで、デッキどうしで勝負します。時間切れのときは、残ったHPの割合が高いほうの勝ちです。"),
        new(EventWay.Relay, "連戦", "挑戦する", "いくつかの区間を続けて戦います。区間のあいだでやめても、次はそこから再開できます。"),
        new(EventWay.Battle, "バトル", "挑戦する", "サポートとデッキをえらんで、出撃します。"),
        new(EventWay.Tour, "特訓", "送り出す", "特訓チームを送り出します。時間がたつと、経験値とおみやげを持って帰ってきます。"),
        new(EventWay.Dungeon, "地下侵攻作戦", "もぐる", "同じ層の中なら、どの段からでも挑戦できます。次の層への門は、途中で手に入る鍵で開きます。"),
        new(EventWay.Extension, "奪還戦", "参加する", "場所をえらびます。影像を海へ帰すたびに、その場所の灯が、少しずつもどります。もどりきると、灯のしるしなどがもらえます。"),
    ];

    public static EventKind Of(Json entry)
    {
        var kind = All.First(known => known.Way == WayOf(entry.GetText("type")));
        return entry.Has("raid_hp_max") ? kind with { Caption = "大物" } : entry.Has("story") ? kind with { Button = "読みかえす" } : kind;
    }

    /// <summary>The rule of the kind, then one for each key of the entry that changes how it is played.</summary>
    public IEnumerable<string> RulesOf(Json entry)
    {
        string type = entry.GetText("type");
        string counted = string.Join("と、", (entry["rankings"]?.Items ?? []).Select(ranking => ranking.GetText("counts")));
        (bool Applies, string Text)[] rules =
        [
            (Rule != "", Rule),
            (type.Contains("Training"), "相手をえらんで、出撃します。勝つたびに、経験値とカードと品物がもらえます。はじめて勝った相手からは、プレゼントも届きます。"),
            (type.Contains("Comment"), "きょうの質問に、ひとことで答えます。"),
            (entry.Has("event_level"), "勝つたびに敵のレベルがひとつ上がります。「リセット」で最初のレベルにもどせます。"),
            (entry.GetLong("limittime") > 0, $"戦いは、一回{entry.GetLong("limittime")}秒までです。"),
            (entry.Has("raid_hp_max"), "大物のHPは、戦いが終わっても回復しません。負けても、与えたダメージは残ります。海へ帰すと、次の大物があらわれます。"),
            (entry.Has("mst_deck_rule_id"), "編成に条件があります。条件に合わないデッキは出撃できません。"),
            (entry.Has("total_rare_max"), $"カードのレア度の合計は{entry.GetLong("total_rare_max")}までです（N 1、R 3、SR 5、UR 7、LR 8）。"),
            (entry.Has("use_decks_count"), $"デッキ{string.Join("と", Enumerable.Range(1, (int)entry.GetLong("use_decks_count")))}が、交代で戦います。"),
            (type.Contains("captain"), "四人目が隊長です。隊長がたおれた側の負けになります。"),
            (type.Contains("monolithcode"), "四人目は傘になります。傘がたおれるか、ほかの全員がたおれた側の負けになります。"),
            (type.Contains("timeout"), "時間切れは負けになります。"),
            (type.Contains("challenge"), "勝つまでにかかった時間をはかります。"),
            (Way != EventWay.Tour && entry.Has("rewards"), $"はじめて{(Way == EventWay.Relay ? "最後まで勝ちぬく" : "勝つ")}と、プレゼントが届きます。"),
            (counted != "", $"校内番付で競うのは、{counted}です。"),
        ];
        return rules.Where(rule => rule.Applies).Select(rule => rule.Text);
    }
}
