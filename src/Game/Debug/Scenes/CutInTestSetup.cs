using System.Collections;

namespace GlassTide;

/// <summary>Gives the cut-in test the special and the person of a card.</summary>
public sealed class CutInTestSetup : DebugSetup
{
    [Required] public CutInTest Test = null!;
    [Required] public string Card = "";
    [Required] public SceneObject Place = null!;

    protected override Component Tool => Test;

    protected override IEnumerator Fill()
    {
        yield return LoadActor(Card, Place, actor => Test.chara = actor);
        yield return LoadSpecial(Card, special => Test.seq = special.seq);
    }
}

/// <summary>Gives the synchro test the special that a card shares with a partner, and the people of two cards.</summary>
public sealed class SynchroCutInTestSetup : DebugSetup
{
    [Required] public SynchroCutInTest Test = null!;
    [Required] public string UserCard = "", PartnerCard = "";
    [Required] public SceneObject UserPlace = null!, PartnerPlace = null!;

    protected override Component Tool => Test;

    protected override IEnumerator Fill()
    {
        var card = ParamWatcher.mst_persona_array[UserCard]!;
        yield return LoadActor(UserCard, UserPlace, actor => Test.m_userChara = actor);
        yield return LoadActor(PartnerCard, PartnerPlace, actor => Test.m_partnerChara = actor);
        yield return Load<SceneObject>(card.synchro_special_data, template => Test.m_userSeq = template.Get<MagicData>()!.seq);
        yield return Load<SceneObject>(card.partner_special_data, template => Test.m_partnerSeq = template.Get<MagicData>()!.seq);
    }
}
