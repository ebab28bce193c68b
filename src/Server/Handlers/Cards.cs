namespace GlassTide.Server;

/// <summary>What the player decides about his cards.</summary>
static class Cards
{
    [Operation("card/card_lock")]
    static Json Lock(Json request) => SetLocks(request, "personas", "persona_id", "personas", "point_personas");

    [Operation("card/subcard_lock")]
    static Json LockSubCards(Json request) => SetLocks(request, "subpersonas", "user_subpersona_id", "subpersonas");

    /// <summary>What is done with new cards without asking. The login check tells it again.</summary>
    [Operation("menu/game_setting")]
    static Json Choose(Json request)
    {
        Account.ChangeSave(save =>
        {
            var setting = save.GetObject("game_setting") ?? (save["game_setting"] = new Json());
            foreach (string key in (string[])["auto_point_exchange", "auto_composite_rarity", "auto_composite_rate"])
                if (request[key] is { } chosen)
                    setting[key] = chosen;
        });
        return new();
    }

    /// <param name="lists">Where the save keeps cards of that kind.</param>
    static Json SetLocks(Json request, string kind, string idKey, params string[] lists)
    {
        Account.ChangeSave(save =>
        {
            // Screens know a point card, which has no id of its own, by its kind.
            var owned = lists.SelectMany(list => save["edit_start"].List(list))
                .ToLookup(card => JsonUtil.GetStringForce(card[idKey] ?? card["mst_persona_id"]));
            foreach (var (key, isLocked) in new[] { ($"lock_{kind}", true), ($"unlock_{kind}", false) })
                foreach (var id in request.List(key))
                {
                    var card = owned[JsonUtil.GetStringForce(id)].FirstOrDefault()
                        ?? throw new Refusal(Status.BadRequest, $"the player has no card {id}");
                    card["locked"] = isLocked;
                }
        });
        return new();
    }
}
