using System.Collections;

namespace GlassTide;

/// <summary>A window over the title that asks the game server before it opens, and tells the title's controller when it has gone.</summary>
public abstract class TitleWindow : Component
{
    /// <summary>Played together.</summary>
    public TweenCtrl[] twns = [];

    protected int epSt;
    protected Json reply = new();

    bool isOpen;

    [NotAuthored] public SceneObject? EventTerget { get; set; }

    protected static EndPoints Service => EndPoints.s_inst!;

    /// <summary>It stands still and takes an answer.</summary>
    protected bool Listens => isOpen && !IsMoving();

    /// <summary>A coroutine that runs operations behind the connecting sign; <see cref="epSt"/> and <see cref="reply"/> are the last one's.</summary>
    protected IEnumerator Connect(params IEnumerator[] operations)
    {
        SceneLoader.s_inst!.ConnectingIconOn(true);
        foreach (var operation in operations)
            yield return Service.ExCall(operation, (status, text) => (epSt, reply) = (status, Json.Parse(text) ?? new()), isCount: false);
        SceneLoader.s_inst.ConnectingIconOff(false);
    }

    protected IEnumerator TellAndRestart()
    {
        yield return ErrDlg.OpenSAErr(epSt);
        SceneLoader.GoHomeWithLogin();
    }

    protected void Forget()
    {
        isOpen = false;
        epSt = 0;
    }

    protected void Appear()
    {
        isOpen = true;
        Array.ForEach(twns, static tween => tween.Play(TweenGroup.In));
    }

    /// <summary>The first answer counts.</summary>
    protected void Leave(string message)
    {
        if (Listens)
            StartTask(Steps());

        IEnumerator Steps()
        {
            isOpen = false;
            Array.ForEach(twns, static tween => tween.Play(TweenGroup.Out));
            while (IsMoving())
                yield return null;
            EventTerget?.Send(message);
            Owner.Active = false;
        }
    }

    bool IsMoving() => Array.Exists(twns, static tween => tween.IsExec());
}
