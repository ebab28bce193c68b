/*
 * Reads three text files into one dictionary when the class is initialised, turning each entry's
 * strings into a typed window record.
 */
namespace GlassTide;

/// <summary>All texts of message windows by id. Its records are shared: whoever wants to change one takes a copy.</summary>
public static class dialogData
{
    public static readonly Dictionary<string, MsgDlgCore.TextData> DialogDic = Read();

    static Dictionary<string, MsgDlgCore.TextData> Read()
    {
        var all = new Dictionary<string, MsgDlgCore.TextData>(StringComparer.Ordinal);
        // An id must be unique across all three files: Add throws on a repeat, and the class then
        // fails to initialise. A missing or empty size gives M; only the exact text "false"
        // disables the back key, so "False" leaves it on.
        foreach (string file in (string[])["dialogs", "dialogs_stamina", "dialogs_errors"])
            foreach (var (id, entry) in Texts.Read(file))
                all.Add(id, new MsgDlgCore.TextData
                {
                    m_size = entry["size"] is { Length: > 0 } size ? Enum.Parse<MsgDlgCore.WindowSize>(size) : MsgDlgCore.WindowSize.M,
                    m_title = entry["title"],
                    m_message = entry["text"],
                    m_button1 = entry["button1"],
                    m_button2 = entry["button2"],
                    m_button3 = entry["button3"],
                    m_escKeyEnable = entry["backKey"] != "false",
                });
        return all;
    }
}
