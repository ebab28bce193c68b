using System.Text;

namespace GlassTide;

/// <summary>Text files of the game service. No failure reaches the caller; the log reports it.</summary>
public static class LocalSaveManager
{
    /// <summary>False if it could not be written; the old file is then untouched.</summary>
    public static bool writeText(string path, string text) => SafeFile.Write(path, [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(text)]);

    /// <summary>Empty for a file that is missing or cannot be read.</summary>
    public static string readText(string path)
    {
        try
        {
            return SafeFile.Read(path, text => text) ?? "";
        }
        catch (FileHeldException e)
        {
            Log.Warn(e.Message);
            return "";
        }
    }

    public static void delete(string path) => SafeFile.Delete(path);
}
