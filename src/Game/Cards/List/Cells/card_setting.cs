using System.Numerics;
using static GlassTide.Character_CardSelect;

namespace GlassTide;

/// <summary>A cell of the card list: a <see cref="Card"/> with the marks of the selection. It grows towards the centre of the view.</summary>
public class card_setting : TouchRelay
{
    /// <summary>How far the cells beside the centre make room for the large one.</summary>
    const float Shift = 90;

    [Required] public Card m_cardBase = null!;

    /// <summary>All that is seen of the cell.</summary>
    [Required] public SceneObject m_root = null!;

    /// <summary>The part that grows; at rest it has the size and place of a cell far from the centre.</summary>
    [Required] public SceneObject m_effect = null!;

    /// <summary>The veil, the tick with its frame, and the lock icons.</summary>
    [Required] public Sprite m_used = null!, m_check = null!, m_checkbase = null!, m_lockoff = null!, m_lockon = null!;

    /// <summary>Takes the touches.</summary>
    [Required] public Sprite m_empty = null!;

    /// <summary>The mirror image of the art on the water.</summary>
    [Required] public TextureWidget m_mirror = null!;

    /// <summary>The index of the owned card or of the depot's entry; in the card book the other one counts.</summary>
    [NotAuthored] public int m_dataIndex = -1, m_dataIndex_cc = -1;

    /// <summary>Its position in the list.</summary>
    [NotAuthored] public int Position;

    [NotAuthored] public bool m_isLoadRequest, m_isLoading, m_isLoadDone, isPointCard;

    /// <summary>The scroll view that it lies in.</summary>
    [NotAuthored] public SceneObject? m_top;

    Vector3 orgScale, orgPos;
    string cname = "", touchName = "";

    /// <summary>Null for the cells of a depot and of the card book, whose values never change.</summary>
    TeamInfo.MemberCards? ownedCard;

    /// <summary>How a cell looks at that distance from the centre, in cells: its nearness from 0 to 1, and its shift outwards.</summary>
    public static (float Nearness, float Shift) CentreEffect(float cells) => (Math.Max(0, 1 - MathF.Abs(cells)), Shift * Math.Clamp(cells, -1, 1));

    public void Init(int index)
    {
        bool isStored = s_ListMode is ListMode.LM_DEPOTOUT or ListMode.LM_DEPOTOUTSELECTEDONLY;
        var card = isStored ? CardDepotManager.s_inst!.MakeTeamInfoMemberCards(index)! : TeamInfo.s_inst!.GetCardItem(index)!;
        m_dataIndex = index;
        ownedCard = isStored ? null : card;
        Show(card);
    }

    /// <summary>Shows a card of the book.</summary>
    public void Init_CC(int idx, PersonalityInfo? pi)
    {
        m_dataIndex_cc = idx;
        ownedCard = null;
        cname = "";
        if (pi != null && Card_Collection.FullyGrown(pi.m_id) is { } card)
            Show(card);
    }

    /// <summary>Gives the touch area a name that scripts can address.</summary>
    public void RenameObject(string addname) => m_empty.Owner.Name = $"{touchName}_{addname}";

    /// <summary>Shows the cell, which then waits for its art.</summary>
    public void SetLoading()
    {
        m_root.Active = true;
        m_isLoadRequest = cname != "";
        StepCentreEffect();
    }

    public string GetCardTexName() => cname;

    /// <summary>Does nothing before the card widget has started.</summary>
    public void SetTex(Texture? tex)
    {
        if (!m_cardBase.started)
            return;
        m_cardBase.SetTex(tex);
        m_mirror.Texture = tex;
        EndLoading();
        m_isLoadDone = true;
    }

    public void DestImage()
    {
        ShowVeil(false);
        ShowTick(false);
        loadOff();
        m_cardBase.destroyTexture();
        m_mirror.Texture = null;
        m_root.Active = false;
    }

    public void SetLoadTexturEnabl(bool sw) => m_cardBase.m_base.Enabled = sw;

    /// <summary>Shows the art again.</summary>
    public void SetDirty() => SetLoadTexturEnabl(true);

    /// <summary>Forgets that art was asked for or has come.</summary>
    public void loadOff()
    {
        EndLoading();
        m_isLoadDone = false;
    }

    public void ShowVeil(bool isShown) => m_used.Enabled = isShown;

    public void ShowTick(bool isShown)
    {
        if (isShown && !m_check.Enabled && m_isLoadDone)
            Tween.PlayGroup(m_check.Owner, TweenGroup.In);
        m_check.Enabled = isShown;
        m_checkbase.Enabled = isShown;
    }

    /// <param name="isLocked">Null for a card that has no lock.</param>
    public void ShowLock(bool? isLocked)
    {
        m_lockon.Picture = "card_locked";
        m_lockon.Enabled = isLocked == true;
        m_lockoff.Enabled = isLocked == false;
    }

    /// <summary>The card book's mark, in the place of the lock.</summary>
    public void ShowObtained(bool isObtained)
    {
        m_lockon.Picture = "card_obtained";
        m_lockon.Enabled = isObtained;
        m_lockoff.Enabled = false;
    }

    /// <summary>Point cards have no detail.</summary>
    public override void OnLongPressItem(SceneObject go)
    {
        if (!isPointCard)
            base.OnLongPressItem(go);
    }

    public void resetLong() => Owner.GetAllBelow<UIDragScrollViewEx>().ForEach(item => item.resetLong());

    /// <summary>Whether dragging it moves the list.</summary>
    public void scrollViewEnableSwitch(bool sw) => UIDragScrollViewEx.LetScroll(Owner, sw);

    protected override void OnCreated()
    {
        orgScale = m_effect.LocalScale;
        orgPos = m_effect.LocalPosition;
        touchName = m_empty.Owner.Name;
    }

    protected override void OnUpdate()
    {
        if (!isCardUpdateOK)
            return;
        if (m_isLoadRequest && m_cardBase.started)
        {
            m_isLoadRequest = false;
            m_isLoading = true;
            m_cardBase.m_loadingRoot!.Active = true;
        }
        if (ownedCard is { isRenew: true } card)
        {
            card.isRenew = false;
            m_cardBase.ResetInfo(card.Speed, card.Level, card.Power, card.Point);
        }
    }

    // In the late update: by then the spring has moved the row.
    protected override void OnLateUpdate() => StepCentreEffect();

    void Show(TeamInfo.MemberCards card)
    {
        isPointCard = card.Point != Card.NoPoint;
        cname = PictureOf(card);
        m_cardBase.InitInfo(card.m_pi, card.Speed, card.Level, card.Power, card.Point, false);
    }

    void EndLoading()
    {
        m_isLoadRequest = false;
        m_isLoading = false;
        m_cardBase.m_loadingRoot!.Active = false;
    }

    void StepCentreEffect()
    {
        if (!m_top)
            return;
        float zoom = s_ListViewHightCarib / s_ListViewHightOrg;
        var (nearness, shift) = CentreEffect((m_top.LocalPosition.X + Owner.LocalPosition.X) / BaseCellWidth / zoom);
        float scale = zoom * float.Lerp(orgScale.X, 1, nearness);
        float height = float.Lerp(orgPos.Y, 0, nearness) + (s_ListViewHightOrg - s_ListViewHightCarib) / 2;
        var place = new Vector3(shift * zoom, height, 0);
        if (place == m_effect.LocalPosition)
            return;
        m_effect.LocalPosition = place;
        m_effect.LocalScale = new Vector3(scale, scale, 1);
    }
}
