/*
 * Shows the gacha's shelves and turns draws into stamps, with a present for each stamp. StampDraws
 * takes the waiting draws from Draws, and the reply to a draw, the list and the sheet all go
 * through it, so whichever comes first gives the stamps. ShowSheet can also begin the next sheet,
 * and a sheet that was full then starts a fever, in which draws give more stamps. The state is the
 * account's "gacha" topic, which Draws uses too.
 */
namespace GlassTide.Server;

/// <summary>The gacha's shelves and its stamp sheet. State: {draws, sheet (sheets changed), stamps, fever_end}.</summary>
static class Gachas
{
    const int StampsInFever = 2;

    static Json Sheet => Shipped.Row("gachas", "sheet");

    /// <summary>
    /// The prize at index 0 belongs to stamp 1, and the number of prizes is the number of stamps
    /// that fill a sheet.
    /// </summary>
    static IReadOnlyList<Json> Prizes => Sheet.List("rewards");

    static long FeverTime => Sheet.GetLong("fever_minutes") * Dates.Minute;

    [Amends("mainmenu")]
    static void AmendHome(Json asked, Json reply) => reply["fever_remain"] = FeverLeft(Account.Read().Topic("gacha"));

    /// <summary>Shows a draw's stamp being put on. The next sheet is offered here only once this one is full, not after every draw.</summary>
    [Amends("gacha")]
    static void AmendDraw(Json asked, Json reply)
    {
        if (!HasSheet(asked))
            return;
        var state = Account.Read().Topic("gacha");
        // Must be read before StampDraws raises the number, because Describe marks the stamps from
        // here on as new.
        long before = state.GetLong("stamps");
        if (Account.TryChange(account => state = StampDraws(account).Copy()))
            reply["sheet"] = Describe(state, before, changeFrom: Prizes.Count);
    }

    /// <summary>The screen asks for it after every draw, so this is where the stamps for draws without a sheet are given.</summary>
    [Operation("gacha/gacha_list")]
    static Json List(Json request) => Account.Change(account =>
    {
        // The draws are stamped before the reply is built, so that its counts include them.
        var state = StampDraws(account);
        var gachas = Shipped.Rows("gachas", "gacha");
        return new Json
        {
            ["player"] = account.Player, ["gachas"] = gachas.Select(gacha => Listed(gacha, state)).ToJson(),
            ["view"] = gachas.Where(gacha => gacha.Has("banner")).Select(Banner).ToJson(),
        };
    });

    [Operation("gacha/gacha_sheet")]
    static Json ShowSheet(Json request) => Account.Change(account =>
    {
        Refusal.If(!HasSheet(request), Status.NoSuchSheet, "that gacha has no sheet");
        // Waiting draws go onto the present sheet before it can be changed. They may be the ones
        // that fill it and so bring the fever.
        var state = StampDraws(account);
        if (request.GetLong("update") == 1)
            BeginNextSheet(state);
        // The present number is passed as the one before, so no stamp is shown as new.
        return Describe(state, state.GetLong("stamps"), Sheet.GetLong("change_from"));
    });

    static bool HasSheet(Json request) => request.GetText("mst_gacha_id") == Sheet.GetText("gacha");

    /// <param name="before">How many of its stamps are not new.</param>
    /// <param name="changeFrom">The number of stamps from which on the screen offers the next sheet.</param>
    static Json Describe(Json state, long before, long changeFrom) => new()
    {
        ["assetname"] = Sheet["assetname"], ["sheet_rows"] = Sheet["side"], ["sheet_cols"] = Sheet["side"],
        ["sheet_items"] = Cells(state.GetLong("stamps"), before).ToJson(),
        ["is_choose_next_sheet"] = 1, ["update_min"] = changeFrom, ["update_auto"] = 0, ["is_last_sheet"] = 0,
    };

    static Json StampDraws(Account account)
    {
        var state = account.Topic("gacha");
        long draws = Draws.TakeUnstamped(account);
        // TakeUnstamped forgets what it returns, so a second call without new draws ends here and
        // gives no prize twice.
        if (draws == 0)
            return state;
        state.Increase("draws", draws);
        // The sheet's end cuts the stamps off. With 20 prizes, 18 stamps and 3 draws in a fever,
        // 18 + 6 is cut to 20, and the other 4 do not pass to the next sheet. The whole batch
        // counts by whether a fever runs now, not when each draw was made.
        long stamps = Math.Min(state.GetLong("stamps") + draws * (FeverLeft(state) > 0 ? StampsInFever : 1), Prizes.Count);
        // Going from 18 to 20 stamps gives the prizes at index 18 and 19, named as stamps 19 and
        // 20. The stored number must still be the old one here.
        for (long stamp = state.GetLong("stamps"); stamp < stamps; stamp++)
            Presents.Give(account, Prizes[(int)stamp], "stamp", $"{stamp + 1}");
        state["stamps"] = stamps;
        return state;
    }

    static void BeginNextSheet(Json state)
    {
        Refusal.If(state.GetLong("stamps") < Sheet.GetLong("change_from"), Status.NotAllowed, "the sheet has too few stamps");
        // A sheet may be changed from change_from stamps on, but only a full one starts a fever.
        // This has to be tested before the stamps are set to 0.
        if (state.GetLong("stamps") == Prizes.Count)
            state["fever_end"] = Dates.Now + FeverTime;
        state.Increase("sheet");
        state["stamps"] = 0;
    }

    /// <summary>The centre is never stamped: the screen would change a full sheet without asking.</summary>
    static IEnumerable<Json> Cells(long stamps, long before)
    {
        // With a side of 5 the centre is cell 12, which leaves 24 cells for stamps.
        int side = JsonUtil.GetInt(Sheet, "side"), centre = side * side / 2;
        for (int cell = 0; cell < side * side; cell++)
        {
            // Cells behind the centre move up by one, so that the numbering has no gap: with a
            // side of 5, cell 11 has number 11 and cell 13 has number 12.
            int number = cell < centre ? cell : cell - 1;
            bool isStamped = cell != centre && number < stamps;
            yield return new()
            {
                ["row"] = cell / side + 1, ["col"] = cell % side + 1, ["is_stamped"] = isStamped ? 1 : 0,
                ["is_new_stamp"] = isStamped && number >= before ? 1 : 0,
            };
        }
    }

    static long FeverLeft(Json state) => Dates.Left(state.GetLong("fever_end"), FeverTime);

    /// <summary>A draw takes nothing, so every price is 0.</summary>
    static Json Listed(Json gacha, Json state)
    {
        bool hasSheet = gacha.GetText("id") == Sheet.GetText("gacha");
        var entry = new Json
        {
            ["mst_gacha_id"] = gacha["id"], ["mst_chara_id"] = gacha["chara"], ["name"] = gacha["name"],
            ["require_item_id"] = gacha["item"], ["require_count"] = 0,
            ["normal_require_item_id"] = gacha["item"], ["normal_require_item_count"] = gacha.GetLong("usual"),
            ["startdate"] = "", ["enddate"] = "", ["fever_remain"] = hasSheet ? FeverLeft(state) : 0, ["is_sheet_gacha"] = hasSheet ? 1 : 0,
        };
        if (hasSheet)
        {
            // The state counts sheet changes, so the first sheet, with 0 changes, is shown as step
            // 1.
            entry["steps"] = new Json
            {
                ["gacha_count"] = state.GetLong("draws"),
                ["step"] = new Json { ["steps"] = state.GetLong("sheet") + 1, ["viewstr"] = $"スタンプ {state.GetLong("stamps")}/{Prizes.Count}" },
            };
            entry["is_sheet_full"] = state.GetLong("stamps") == Prizes.Count ? 1 : 0;
        }
        return entry.With(Shipped.Row("gachas", "draw"));
    }

    static Json Banner(Json gacha)
    {
        var view = new Json
        {
            ["assetname"] = gacha["banner"], ["type"] = gacha["tab"], ["order"] = gacha["order"],
            ["buttons"] = Json.Array(new Json { ["mst_gacha_id"] = gacha["id"], ["resource"] = "button1" }),
        };
        if (gacha["url"] is { } page)
            view["url"] = page;
        return view;
    }
}
