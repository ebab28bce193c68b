namespace GlassTide;

/// <summary>Who stands in the guide window: a character in a costume. Each further name that is not empty replaces the costume's own.</summary>
public sealed record GuideIdentity(string? win_cid, string? win_costype,
    string? win_model_id, string? win_anime_ctrl, string? win_anime_talk, string? win_anime_shape)
{
    public static readonly GuideIdentity First = new("imoto", "", "", "", "", "");

    /// <summary>What to ask the holder for; its model is empty for somebody who has none.</summary>
    public CModelHolder.CharModelInfo Request()
    {
        ParamWatcher.GetCosModelName(win_cid, win_costype, out string? model, out _, out string? talk, out string? shape, out _);
        return new() { model = Either(win_model_id, model), talkAnim = Either(win_anime_talk, talk), blendShape = Either(win_anime_shape, shape) };
    }

    static string Either(string? own, string? usual) => string.IsNullOrEmpty(own) ? usual ?? "" : own;
}
