namespace GlassTide.Engine;

/// <summary>The part of a texture or mesh that lies on the GPU. It outlives its owner, so that it can be freed when nobody refers to that any more.</summary>
sealed class GpuResource
{
    static readonly List<GpuResource> Born = [];

    readonly WeakReference owner;
    readonly Action<int> free;

    public GpuResource(object owner, int id, Action<int> free)
    {
        (this.owner, Id, this.free) = (new WeakReference(owner), id, free);
        Born.Add(this);
    }

    /// <summary>0 once it is freed.</summary>
    public int Id { get; private set; }

    public static void FreeForgotten() => Born.RemoveAll(static memory =>
    {
        if (!memory.owner.IsAlive)
            memory.Free();
        return memory.Id == 0;
    });

    public void Free()
    {
        if (Id != 0)
            free(Id);
        Id = 0;
    }
}
