namespace GlassTide;

/// <summary>Keeps its object at the local position of another one, and hides it while that is hidden.</summary>
public class SyncTrans : Component
{
    public SceneObject? target;

    public void CBEnable()
    {
        Owner.Active = true;
        if (target)
            Owner.LocalPosition = target.LocalPosition;
    }

    protected override void OnCreated()
    {
        if (!target)
            Destroy();
    }

    protected override void OnLateUpdate()
    {
        if (!target)
            Destroy();
        else if (target.ActiveInScene)
            Owner.LocalPosition = target.LocalPosition;
        else
        {
            (target.Get<SyncTransTag>() ?? target.Add<SyncTransTag>()).qEnable.Enqueue(this);
            Owner.Active = false;
        }
    }
}

/// <summary>On a followed object: wakes its followers, which cannot look for themselves while they are switched off.</summary>
public class SyncTransTag : Component
{
    public readonly Queue<SyncTrans> qEnable = new();

    protected override void OnEnabled()
    {
        while (qEnable.TryDequeue(out var follower))
            if (follower)
                follower.CBEnable();
    }
}
