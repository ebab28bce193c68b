using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace GlassTide.Engine;

/// <summary>
/// Everything below an object that clips move, found by name. Each frame it asks its <see cref="Mover"/>s, animators before clip
/// players, lets them mix, and writes what they touched; what nobody touches stays as it is, so that game code may move it.
/// </summary>
[UpdateOrder(-100)]
sealed class Rig : Component
{
    readonly List<Mover> movers = [];
    readonly List<Channel> channels = [];
    readonly Dictionary<(string, TrackKind), int> numbers = [];

    /// <summary>Weak: a figure that outlives its scenes must not keep the clip of every cut-in that it ever acted in.</summary>
    readonly ConditionalWeakTable<Clip, int[]> bound = [];

    Figure? figure;
    int mark;

    struct Channel
    {
        public TrackKind Kind;
        public SceneObject? Node;
        public int Index;
        public Vector4 Rest, Value;
        public bool Touched;
        public int Mark;
    }

    /// <summary>Whose face it moves, if there is one.</summary>
    public Figure? Figure => figure ? figure : figure = Owner.GetBelow<Figure>(inactiveToo: true);

    /// <summary>The rig that moves an object: that of the figure it belongs to, or its own.</summary>
    public static Rig Of(SceneObject thing)
    {
        var top = thing.GetAbove<Figure>()?.Owner ?? thing;
        return top.Get<Rig>() ?? top.Add<Rig>();
    }

    public void Join(Mover mover) => movers.Insert(mover is Animator ? movers.Count(other => other is Animator) : movers.Count, mover);
    public void Leave(Mover mover) => movers.Remove(mover);

    /// <summary>The figure shows another model: all names mean something else now.</summary>
    public void Forget()
    {
        channels.Clear();
        numbers.Clear();
        bound.Clear();
    }

    public bool IsSeen
    {
        get
        {
            for (int i = 0; i < Renderer.Cameras.Count; i++)
                if (Renderer.Cameras[i].Sees(Owner.Layer))
                    return true;
            return false;
        }
    }

    /// <summary>Mixes a clip into this frame's pose, or the way from one to another.</summary>
    public void Mix(Clip? from, float fromTime, Clip? to, float toTime, float weight)
    {
        mark++;
        int[] ends = to == null ? [] : Bind(to), starts = from == null ? [] : Bind(from);
        var pose = CollectionsMarshal.AsSpan(channels);
        foreach (int channel in ends)
            if (channel >= 0)
                pose[channel].Mark = mark;
        for (int i = 0; i < starts.Length; i++)
            if (starts[i] >= 0)
                // What only the old clip moves goes back to where it was without it.
                Mix(ref pose[starts[i]], from!.Tracks[i].At(fromTime), pose[starts[i]].Mark == mark ? 1 : 1 - weight);
        for (int i = 0; i < ends.Length; i++)
            if (ends[i] >= 0)
                Mix(ref pose[ends[i]], to!.Tracks[i].At(toTime), weight);
    }

    protected override void OnLateUpdate()
    {
        bool? seen = null;
        foreach (var mover in movers)
            if (mover.IsRunning && (mover.Culling == Culling.Always || (seen ??= IsSeen)))
                mover.Pose(this);
        foreach (ref var channel in CollectionsMarshal.AsSpan(channels))
            if (channel.Touched)
            {
                Write(in channel);
                channel.Touched = false;
            }
    }

    static void Mix(ref Channel channel, Vector4 value, float weight)
    {
        if (!channel.Touched)
            channel.Value = channel.Rest;
        channel.Touched = true;
        channel.Value = weight >= 1 ? value : Track.Blend(channel.Kind, channel.Value, value, weight);
    }

    void Write(in Channel channel)
    {
        var value = channel.Value;
        switch (channel.Kind)
        {
            case TrackKind.Position:
                channel.Node!.LocalPosition = value.AsVector3();
                break;
            case TrackKind.Rotation:
                channel.Node!.LocalRotation = value.AsQuaternion();
                break;
            case TrackKind.Scale:
                channel.Node!.LocalScale = value.AsVector3();
                break;
            case TrackKind.Morph:
                Figure!.SetMorph(channel.Index, value.X);
                break;
            case TrackKind.Picture:
                Figure!.SetPicture(channel.Index, value.X, value.Y);
                break;
        }
    }

    /// <summary>The channel of each track, -1 for what this object does not have.</summary>
    int[] Bind(Clip clip)
    {
        if (bound.TryGetValue(clip, out int[]? places))
            return places;
        places = [.. clip.Tracks.Select(track => Number(track.Target, track.Kind))];
        bound.Add(clip, places);
        return places;
    }

    int Number(string target, TrackKind kind)
    {
        if (numbers.TryGetValue((target, kind), out int number))
            return number;
        var channel = new Channel { Kind = kind };
        if (kind is TrackKind.Morph or TrackKind.Picture)
            channel.Index = (kind == TrackKind.Morph ? Figure?.FindMorph(target) : Figure?.FindPart(target)) ?? -1;
        else
            channel.Node = Figure?.Node(target) ?? Find(Owner, target);
        if (channel.Index < 0 || kind <= TrackKind.Scale && channel.Node == null)
            return numbers[(target, kind)] = -1;
        if (channel.Node is { } node)
        {
            var rest = Figure?.AtRest(node) ?? new ModelNode(target, 0, node.LocalPosition, node.LocalRotation, node.LocalScale);
            channel.Rest = kind == TrackKind.Position ? new Vector4(rest.Position, 0)
                : kind == TrackKind.Rotation ? rest.Rotation.AsVector4()
                : new Vector4(rest.Scale, 0);
        }
        channels.Add(channel);
        return numbers[(target, kind)] = channels.Count - 1;
    }

    static SceneObject? Find(SceneObject top, string name)
    {
        if (top.Name == name)
            return top;
        foreach (var child in top.Children)
            if (Find(child, name) is { } found)
                return found;
        return null;
    }
}
