using System.Collections;
using System.Numerics;

namespace GlassTide;

// Pictures on the assets' panel or in a banner of the screen. Loading and showing are apart: a shown picture outlives its unloading.
public partial class ADVCmds
{
    /// <summary>By the ids that the page has given them; null where a bundle had no picture. Each is held until it leaves.</summary>
    public readonly Dictionary<string, Texture?> dicPics = [];

    public readonly Dictionary<string, SceneObject> dicUIPics = [];

    /// <summary>The screen enters what pages may put pictures in, by the name that it tells them as "bannername".</summary>
    public readonly Dictionary<string, SceneObject> dicBanners = [];

    int uiPicsDepth;

    /// <summary>
    /// A coroutine that fetches a picture. A path alone, or one on the game's web server, means a file that the game has brought along.
    /// </summary>
    public IEnumerator loadPic(string url, string id, Action? act = null)
    {
        string address = url.Contains("://", StringComparison.Ordinal) ? url : $"{NetworkConfig.WebHost}/{url}";
        var call = new HttpCall(address.Replace(NetworkConfig.WebHost + "/", NetworkConfig.LocalSAURL, StringComparison.Ordinal)).Send();
        try
        {
            yield return call;
        }
        finally
        {
            call.Stop();
        }
        var decoding = Background.Run(call.Address, () => call.Code is >= 200 and < 300 ? Pixels.Decode(call.Bytes) : null);
        yield return decoding;
        if (decoding.Result is { } pixels)
            KeepPicture(id, pixels.ToTexture(id));
        else
            Log.Warn($"{ADVCore.PageName}: there is no picture at {ADVCore.Excerpt(url)}");
        act?.Invoke();
    }

    void RegisterPictures()
    {
        Keyword("loadPictureAsset", CmdFunc_LoadPicAsset);
        Keyword("loadPicture", CmdFunc_LoadPic);
        Keyword("dispPicture", CmdFunc_DispPic);
        Keyword("bannerDispPicture", CmdFunc_BannerDispPic);
        Keyword("undispPicture", CmdFunc_UndispPic);
        Keyword("unloadPicture", CmdFunc_UnloadPic);
    }

    void TearDownPictures()
    {
        foreach (var picture in dicPics.Values)
            picture?.Release();
        dicPics.Clear();
        dicUIPics.Clear();
        dicBanners.Clear();
    }

    bool CmdFunc_LoadPicAsset() => Args.Text("name") is not { } name || Args.Text("pid") is not { } pid || dicPics.ContainsKey(pid)
        || WaitFor(Download<Texture>(name, picture => KeepPicture(pid, picture)));

    bool CmdFunc_LoadPic() => Args.Text("url") is not { } url || Args.Text("pid") is not { } pid || dicPics.ContainsKey(pid) || WaitFor(loadPic(url, pid));

    bool CmdFunc_DispPic()
    {
        if (Args.Text("pid") is not { } pid || !LdASPanel)
            return true;
        if ((ShownPicture(pid) ?? ShowPicture(pid, LdASPanel.Owner, () => uiPicsDepth++)) is not { } picture)
            return Refuse();
        PlacePicture(picture);
        AnchorToBottom(picture.Owner);
        return true;
    }

    bool CmdFunc_BannerDispPic()
    {
        if (Args.Text("pid") is not { } pid || Args.Text("bannername") is not { } bannerName)
            return true;
        if ((ShownPicture(pid) ?? ShowInBanner(pid, dicBanners.GetValueOrDefault(bannerName))) is not { } picture)
            return Refuse();
        PlacePicture(picture);
        return true;
    }

    bool CmdFunc_UndispPic()
    {
        if (Args.Text("pid") is not { } pid || !dicUIPics.Remove(pid, out var picture) || !picture)
            return true;
        picture.Active = false;
        picture.Destroy();
        return WaitFor(CmdFunc_UnloadUnusedAssets());
    }

    bool CmdFunc_UnloadPic()
    {
        if (Args.Text("pid") is not { } pid || !dicPics.Remove(pid, out var picture))
            return true;
        picture?.Release();
        return WaitFor(CmdFunc_UnloadUnusedAssets());
    }

    /// <summary>A cancelled command's load still arrives, maybe after the next one for that id.</summary>
    void KeepPicture(string pid, Texture? picture)
    {
        if (!dicPics.TryAdd(pid, picture))
            picture?.Release();
    }

    /// <summary>Null also for one that has gone with its banner.</summary>
    TextureWidget? ShownPicture(string pid) => dicUIPics.GetValueOrDefault(pid) is { IsDestroyed: false } picture ? picture.Get<TextureWidget>() : null;

    /// <summary>Null if it is not loaded.</summary>
    TextureWidget? ShowPicture(string pid, SceneObject parent, Func<int> depth)
    {
        if (dicPics.GetValueOrDefault(pid) is not { } texture)
            return null;
        var picture = dicUIPics[pid] = new SceneObject(pid, parent);
        return picture.Add<TextureWidget>(widget =>
            (widget.Texture, widget.Width, widget.Height, widget.Depth) = (texture, texture.Width, texture.Height, depth()));
    }

    TextureWidget? ShowInBanner(string pid, SceneObject? banner)
    {
        if (!banner)
            return null;
        string wanted = Args.Name("objectname") ?? "root";
        var parent = Within(banner) ?? banner;
        return ShowPicture(pid, parent, () => parent.GetAllBelow<Widget>().Select(widget => widget.Depth).Append(0).Max() + 1);

        SceneObject? Within(SceneObject part) => !part.Active ? null : part.Name == wanted ? part : part.Children.Select(Within).FirstOrDefault(found => found);
    }

    static void PlacePicture(TextureWidget picture)
    {
        var at = picture.Owner.LocalPosition;
        picture.Owner.LocalPosition = new Vector3(Args.Float("x") ?? at.X, Args.Float("y") ?? at.Y, at.Z);
        (picture.Width, picture.Height) = (Args.Int("w") ?? picture.Width, Args.Int("h") ?? picture.Height);
    }
}
