namespace GlassTide;

/// <summary>The typefaces that labels in a scene's templates may ask for by name.</summary>
public class AssetBundlesetterUILabelFonts : Component
{
    public FontWeight[] m_fonts = [];
}

/// <summary>Gives the label on its object a typeface by name, if the scene has it.</summary>
public class AssetBundlesetterUILabelSetter : Component
{
    public string m_fontName = "";

    protected override void OnCreated()
    {
        if (Get<Label>() is { } label && SceneObject.Find(nameof(AssetBundlesetterUILabelFonts))?.Get<AssetBundlesetterUILabelFonts>() is { } holder)
            foreach (var font in holder.m_fonts)
                if (font.ToString() == m_fontName)
                    label.Weight = font;
    }
}
