using System.Collections;

namespace GlassTide;

/// <summary>The faces of the helpers that a card carries, side by side or one below the other.</summary>
public class HelperFaces : Component
{
    /// <summary>By the place of the helper. The parent of each is its frame, unseen without one.</summary>
    public TextureWidget[] Faces = [];

    /// <summary>A coroutine that loads and shows them.</summary>
    public IEnumerator Show(IReadOnlyCollection<SubDeck.SubPersona>? helpers)
    {
        Clear();
        foreach (var (face, helper) in Faces.Zip((helpers ?? []).OrderBy(helper => helper.m_position, StringComparer.Ordinal)))
            if (PersonalityInfo.Find(helper.m_mst_subpersona_id) is { } card)
            {
                yield return TeamInfo.s_inst!._SetCharaTexture(face, card.m_cid);
                face.Owner.Parent!.Active = true;
            }
    }

    public void Clear()
    {
        foreach (var face in Faces)
            face.Owner.Parent!.Active = false;
    }
}
