namespace GlassTide.Gallery;

/// <summary>An information page as screens show it: below their upper bar, above everything else.</summary>
sealed class Information : IExhibit
{
    public void Build()
    {
        foreach (string page in (string[])["reading.html", "more.html"])
            ShippedData.Copy("pages/gallery/" + page, "web/" + page);
        InfoWebView.init("", "");
        InfoWebView.setFrame(0, 76, 1136, 564);
        InfoWebView.loadURL(NetworkConfig.WebURL + "reading.html");
        InfoWebView.hidden(false);
    }
}
