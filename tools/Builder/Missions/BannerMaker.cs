using System.Net;
using GlassTide.Builder.Art;
using GlassTide.Builder.Replies;
using GlassTide.Builder.Tables;

namespace GlassTide.Builder;

/// <summary>
/// Makes a bundle for every chapter, event, training and tour that the mission top lists: a template (<see cref="BannerLayout"/>),
/// a picture (<see cref="BannerArt"/>) and, for a talk event, its parameters. An entry with a "url" also gets its information page.
/// </summary>
sealed class BannerMaker : IMaker
{
    const string LooksFile = "content/art/banners.xml";

    static readonly string[] ArtSources =
        ["tools/Builder/Art/Core", "tools/Builder/Art/People", "tools/Builder/Art/Places", "tools/Builder/Missions/BannerArt.cs", Cast.PosesFile];

    public IEnumerable<Job> Jobs(string top)
    {
        var replies = new ReplyMaker().Jobs(top).ToDictionary(job => job.Name, job => job.Data);
        var reply = Json.Parse(replies["api/chapter_select.json"])!;
        var offers = Json.Parse(replies["api/server/exchanges.json"])!.GetArray("offer")?.Items ?? [];
        var items = new EventItems([.. TableMaker.Make(top).All<MstItem>()], reply["events"]!.Items, offers);
        var looks = Row.All(top, LooksFile).ToDictionary(row => row["id"]);
        var cast = new Cast(top);
        foreach (string list in (string[])["chapters", "events", "training", "tour"])
            foreach (var entry in reply.GetArray(list)?.Items ?? [])
            {
                bool isChapter = list == "chapters";
                looks.Remove(entry.GetText("assetname"), out var row);
                var art = BannerArt.Read(row, cast, entry.GetText("place"), isChapter);
                string name = entry.GetText("assetname") + (isChapter ? Mission_Top2.ChapterSuffix : "");
                string stem = $"bundles/{name}/{name}", picture = $"{stem}{EntryBundle.ArtSuffix}.webp";
                yield return new Job($"banners/{name}", [picture], ArtSources, folder => art.Save(Path.Combine(folder, picture))) { Data = art.Key };
                var kind = EventKind.Of(entry);
                yield return Written($"{stem}.xml", isChapter
                    ? BannerLayout.Chapter(name, entry, art)
                    : BannerLayout.Event(name, entry, art, kind with { Caption = row?.Get("caption", kind.Caption) ?? kind.Caption }));
                if (kind.Way == Mission_Top2.EventWay.Talks)
                    yield return Written($"{stem}{EntryBundle.TextSuffix}.txt", new Json { ["target_unit"] = "個" }.ToText());
                if (entry.GetText("url") is not "" and var page)
                    yield return Written($"web/{page}", Page(entry, [.. kind.RulesOf(entry), .. items.RulesOf(entry)]));
            }
        if (looks.Values.FirstOrDefault() is { } unused)
            throw unused.Fault($"no chapter, quest, event, training or tour has the banner \"{unused["id"]}\": rename or remove this row");
    }

    static Job Written(string file, string text) => new(file, [file], [], folder => File.WriteAllText(Path.Combine(folder, file), text)) { Data = text };

    static string Page(Json entry, IEnumerable<string> rules)
    {
        string name = WebUtility.HtmlEncode(entry.GetText("name"));
        return $"""
            <!doctype html>
            <html lang="ja">
            <head><meta charset="utf-8"><title>{name}</title></head>
            <body>
              <h1>{name}</h1>
              <p>{WebUtility.HtmlEncode(entry.GetText("text"))}</p>
              <hr>
              <h2>あそびかた</h2>
              <ul>{string.Concat(rules.Select(rule => $"<li>{WebUtility.HtmlEncode(rule)}</li>"))}</ul>
              <hr>
              <p>終わりの日は、ありません。いつでもどうぞ。</p>
              <p align="right"><a href="app:_cmd_close">一覧へもどる</a></p>
            </body>
            </html>
            """;
    }
}
