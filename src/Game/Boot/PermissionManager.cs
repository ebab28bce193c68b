namespace GlassTide;

/// <summary>The right to write the player's files, where a system asks him for it.</summary>
public interface IPermission
{
    bool IsPermission();

    /// <summary>Returns at once: what the player says shows at the next <see cref="IsPermission"/>.</summary>
    void RequestPermission();
}

/// <summary>The desktop's: nobody has to be asked.</summary>
public class EditorPermission : IPermission
{
    public bool IsPermission() => Device.HasPermission;
    public void RequestPermission() { }
}

public static class PermissionManager
{
    public static IPermission _permission = new EditorPermission();

    static PermissionManager() => World.ResetsStaticsOf(typeof(PermissionManager));

    public static bool IsPermission() => _permission.IsPermission();
    public static void RequestPermission() => _permission.RequestPermission();
}
