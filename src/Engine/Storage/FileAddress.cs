namespace GlassTide.Engine;

/// <summary>Addresses of files, for all that takes an address and no path. <see cref="Uri.LocalPath"/> leads back.</summary>
public static class FileAddress
{
    const string Scheme = "file://";

    // In an address these three mean something, in the name of a folder only themselves. Uri escapes the rest.
    public static string Of(string path) => Scheme + Path.GetFullPath(path).Replace("%", "%25").Replace("#", "%23").Replace("?", "%3F");
}
