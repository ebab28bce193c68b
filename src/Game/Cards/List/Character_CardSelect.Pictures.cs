using System.Collections;
using static GlassTide.Card.ThumbTypeClass;
using static GlassTide.TeamInfo;

namespace GlassTide;

public partial class Character_CardSelect
{
    /// <summary>The positions round the centre whose art is loaded ahead.</summary>
    const int Probes = 19;

    /// <summary>As many materials as the power-up effect shows.</summary>
    const int MostCheckedPictures = 10;

    [Required] public TexHolder texhdr = null!;

    /// <summary>The art of the first ticked materials by their card numbers; null where it was not loaded yet.</summary>
    public readonly OrderedDictionary<int, Texture?> dicCheckedTex = [];

    /// <summary>The art of the base card.</summary>
    [NotAuthored] public Texture? cardPowerUpMasterTex;

    /// <summary>The ticked materials beyond those.</summary>
    readonly List<int> hsCheckedReserve = [];

    /// <summary>Art that could not be loaded: its cells stay blank, and do not hold up the others.</summary>
    readonly HashSet<string> missingPictures = [];

    public static string PictureOf(MemberCards card) => NameOf(card.m_pi?.m_cardImageName ?? card.name, ThumbType.MID);

    /// <summary>A coroutine that hands over a card's art, or null. A widget that shows it keeps it alive.</summary>
    public IEnumerator LoadTex(string fn, Action<Texture?> act)
    {
        while (texhdr.IsDL())
            yield return null;
        if (!texhdr.Contains(fn))
            Preload(fn);
        while (texhdr.IsDL())
            yield return null;
        var art = HoldPicture(fn);
        act(art);
        art?.Release();
    }

    public void CheckedCashAdd(MemberCards mc)
    {
        if (dicCheckedTex.ContainsKey(mc.No) || hsCheckedReserve.Contains(mc.No))
            return;
        if (dicCheckedTex.Count < MostCheckedPictures)
            dicCheckedTex[mc.No] = HoldPicture(PictureOf(mc));
        else
            hsCheckedReserve.Add(mc.No);
    }

    public void CheckedCashDel(MemberCards mc)
    {
        if (hsCheckedReserve.Remove(mc.No) || !dicCheckedTex.Remove(mc.No, out var art))
            return;
        art?.Release();
        var waiting = hsCheckedReserve.Select(Team.GetCardItem).OfType<MemberCards>().ToList();
        if ((waiting.Find(card => texhdr.Contains(PictureOf(card))) ?? waiting.FirstOrDefault()) is not { } next)
            return;
        hsCheckedReserve.Remove(next.No);
        CheckedCashAdd(next);
    }

    public void CheckedCashClear()
    {
        foreach (var art in dicCheckedTex.Values)
            art?.Release();
        dicCheckedTex.Clear();
        hsCheckedReserve.Clear();
    }

    public void PowerUpMasterSet(MemberCards mc)
    {
        PowerUpMasterDel();
        cardPowerUpMasterTex = HoldPicture(PictureOf(mc));
    }

    public void PowerUpMasterDel()
    {
        cardPowerUpMasterTex?.Release();
        cardPowerUpMasterTex = null;
    }

    public void PowerUpMasterClear() => PowerUpMasterDel();

    /// <summary>The n-th position to look at: the centre, then right and left of it in turn.</summary>
    int CnvLdIdx(int n) => n % 2 == 1 ? pageIdxC + (n + 1) / 2 : pageIdxC - n / 2;

    /// <summary>Gives one cell its art or starts one download, nearest to the centre first.</summary>
    void StepPictures()
    {
        for (int n = 0; n < Probes; n++)
        {
            int position = CnvLdIdx(n);
            var cell = dicDispCards.GetValueOrDefault(position);
            if (position < 0 || position >= lstCards.Count || cell is { m_isLoadDone: true })
                continue;
            string name = cell ? cell.GetCardTexName() : PictureOf(lstCards[position]);
            if (cell && cell.m_cardBase.started && TryShowPicture(cell, name))
                return;
            if (!texhdr.IsDL() && !texhdr.Contains(name) && !missingPictures.Contains(name))
            {
                Preload(name);
                return;
            }
        }
    }

    bool TryShowPicture(card_setting cell, string name)
    {
        var art = texhdr.Get(name);
        if (art == null && !missingPictures.Contains(name))
            return false;
        cell.SetTex(art);
        return true;
    }

    /// <summary>Brings the art into the cache without a use.</summary>
    void Preload(string name)
    {
        texhdr.DL(name, art =>
        {
            if (art == null)
                missingPictures.Add(name);
        });
        texhdr.Dest(name);
    }

    /// <summary>A reference of the caller's own to cached art, which outlasts the cache; null if it is not cached.</summary>
    Texture? HoldPicture(string name)
    {
        if (texhdr.Get(name) is not { } art)
            return null;
        texhdr.Dest(name);
        return art.Hold();
    }

    void DestCardImageByGO(card_setting cell)
    {
        if (cell.m_cardBase.m_base.Texture != null)
            texhdr.Dest(cell.GetCardTexName());
        cell.DestImage();
    }
}
