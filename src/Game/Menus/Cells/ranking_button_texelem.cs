namespace GlassTide;

/// <summary>The base of list rows whose picture their screen fetches by <see cref="texname"/>.</summary>
public class ranking_button_texelem : Component
{
    /// <summary>The screen whose texture cache holds the picture; none for rows of other screens.</summary>
    [NotAuthored] public Ranking? m_root;

    /// <summary>The picture's bundle; null or empty for none.</summary>
    [NotAuthored] public string? texname;

    [NotAuthored] public bool isSetTex;

    public virtual void SetTex(Texture? tex) => isSetTex = true;

    protected override void OnDestroyed()
    {
        if (isSetTex && texname != null && m_root && m_root.texhdr)
            m_root.texhdr.Dest(texname);
        m_root = null;
    }
}
