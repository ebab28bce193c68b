namespace GlassTide.Gallery;

/// <summary>An information page as screens show it: below their upper bar, above everything else.</summary>
sealed class Information : IExhibit
{
    public void Build()
    {
        string folder = Directory.CreateDirectory(NetworkConfig.WebPath).FullName;
        foreach (string page in Directory.GetFiles(Reading.Folder))
            File.Copy(page, Path.Combine(folder, Path.GetFileName(page)), overwrite: true);
        InfoWebView.init("", "");
        InfoWebView.setFrame(0, 76, 1136, 564);
        InfoWebView.loadURL(NetworkConfig.WebURL + "reading.html");
        InfoWebView.hidden(false);
    }
}
