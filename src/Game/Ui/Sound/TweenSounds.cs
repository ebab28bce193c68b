namespace GlassTide;

/// <summary>A control of tween groups, as the sound hooks on its object see it.</summary>
public interface ITweenGroups
{
    int curGN { get; }

    event Action<int>? GroupBegun;
}

/// <summary>Sounds along with the tween groups of its object. What loops ends when another group begins, not when the hook goes.</summary>
public abstract class TweenSound : Component
{
    /// <summary>Milliseconds.</summary>
    protected const int Fade = 200;

    /// <summary>The group that began last.</summary>
    [NotAuthored] public int curGN;

    ITweenGroups? control;

    /// <summary>The group of the object's control; null without one, and while the control is about to tell it.</summary>
    protected int? ControlsGroup => control is TweenCtrlBase { IsPending: true } ? null : control?.curGN;

    /// <summary>Makes it the current group and plays its sounds.</summary>
    public void PlaySound(int gn)
    {
        curGN = gn;
        _PlaySound();
    }

    protected static bool Loops(string? playId) => VOXEMan.GetPlayInfo(playId) is { isLoop: true };

    protected abstract void _PlaySound();

    protected override void OnStarted()
    {
        // A panel's control passes its groups on to the one beside it, which tells of them when it carries them out.
        control = Get<TweenCtrlBase>() ?? Owner.Components.OfType<ITweenGroups>().FirstOrDefault();
        control?.GroupBegun += Hear;
    }

    void Hear(int gn)
    {
        if (!IsDestroyed)
            PlaySound(gn);
    }
}

/// <summary>Names its sounds by their banks.</summary>
public class TWCSoundCtrl : TweenSound
{
    public DataSet[] dataSet = [];

    [SceneRecord]
    public class DataSet
    {
        public int tweenGroup;
        public ZMBNames name;
        public float volume = 1;

        /// <summary>Plays again and again while its group is the current one.</summary>
        public bool bLoop;

        [NotAuthored] public string? srid;

        public enum ZMBNames
        {
            sys_cancel, sys_choice, sys_levelup_chara, sys_levelup_player, bt_countup, sys_ok, sys_window_close, sys_window_open, com_deremode,
            bt_get_okurimono,
        }
    }

    protected override void _PlaySound()
    {
        foreach (var entry in dataSet)
            if (entry.tweenGroup == curGN)
                Play(entry);
    }

    protected override void OnUpdate()
    {
        foreach (var entry in dataSet)
            if (entry.tweenGroup != curGN)
            {
                if (entry.bLoop || Loops(entry.srid))
                    VOXEMan.Stop(entry.srid, Fade);
                entry.srid = null;
            }
            else if (entry.bLoop && !VOXEMan.IsExist(entry.srid))
                Play(entry);
    }

    static void Play(DataSet entry)
    {
        entry.srid = VOXEMan.Play(entry.name.ToString());
        VOXEMan.SetVolume(entry.srid, entry.volume);
    }
}

/// <summary>Names its sounds by their logical ids, and also notices a group that its control has not told of.</summary>
public class TWCSoundCtrlIDs : TweenSound
{
    /// <summary>The sound manager starts nothing faster.</summary>
    const float ShortestInterval = .066f;

    public DataSet[] dataSet = [];

    [SceneRecord]
    public class DataSet
    {
        public int tweenGroup;
        [Names(SoundListData.Kind)] public string id_str = "";

        /// <summary>Seconds after which it plays again while its group is the current one.</summary>
        public float interval;

        /// <summary>Plays again as soon as it has ended, instead.</summary>
        public bool bRepeat;

        [NotAuthored] public float tc;
        [NotAuthored] public string? srid;
    }

    protected override void _PlaySound()
    {
        foreach (var entry in dataSet)
            if (entry.tweenGroup == curGN)
                Play(entry);
            else if (entry.bRepeat || Loops(entry.srid))
            {
                VOXEMan.Stop(entry.srid, Fade);
                entry.srid = null;
            }
    }

    protected override void OnUpdate()
    {
        if (ControlsGroup is { } group && group != curGN)
            PlaySound(group);
        foreach (var entry in dataSet)
            if (entry.tweenGroup == curGN && IsDueAgain(entry))
                Play(entry);
    }

    static bool IsDueAgain(DataSet entry) =>
        entry.bRepeat ? !VOXEMan.IsExist(entry.srid) : entry.interval >= ShortestInterval && (entry.tc += Clock.Delta) > entry.interval;

    /// <summary>A refusal keeps the earlier play id: that sound is still to be stopped with its group.</summary>
    static void Play(DataSet entry)
    {
        entry.srid = VOXEMan.PlayID(entry.id_str) ?? entry.srid;
        entry.tc = 0;
    }
}

/// <summary>The same two for what scripts show.</summary>
public class TWCSoundCtrln : TWCSoundCtrl;

public class TWCSoundCtrlIDsn : TWCSoundCtrlIDs;
