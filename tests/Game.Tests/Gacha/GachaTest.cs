/*
 * Sets up what the gacha controller's tests share: a room built from a template, with the
 * controller, its kits and two tweened panels. The constructor loads the tables before it copies
 * the room, so the controller finds them. Tests start a phase through Calls or Await, and call
 * LendPanels when the controller is to have a sheet, card list and decline button.
 */
namespace GlassTide.Tests;

/// <summary>A screen with the gacha's controller and kits, the game's own tables, figures and cut-ins.</summary>
public abstract class GachaTest : ScriptTest
{
    protected GachaTest()
    {
        // The local tables are built first, since SetUpCor and the controller work from them.
        EndPoints.build_local_master(EndPoints.api_get_master);
        ParamWatcher.SetUpCor(false);
        // The groups 6 and 7 fade the cards in and out in .3 seconds, which the tests of waiting
        // rely on. SheetBack has a controller without tweens, so only its group number can be
        // checked.
        SceneFiles.Offer("templates/test_gacha.xml", """
            <template name="test_gacha">
              <object name="Gacha">
                <use template="screen" clear="Depth" depth="55">
                  <object name="Script"><ADVGacha style="talk_kit guide_kit gacha_kit"/></object>
                  <object name="Cards">
                    <Panel/><TweenCtrl/><TweenAlpha group="6" from="0" to="1" duration=".3"/><TweenAlpha group="7" from="1" to="0" duration=".3"/>
                  </object>
                  <object name="SheetBack"><TweenCtrl/></object>
                  <use template="talk_kit"/>
                  <use template="guide_kit"/>
                </use>
                <use template="gacha_kit"/>
              </object>
            </template>
            """);
        Room = SceneFiles.Template("test_gacha")!.Copy();
        Gacha = Room.GetBelow<ADVGacha>()!;
    }

    protected SceneObject Room { get; }
    protected ADVGacha Gacha { get; }

    protected static Json Entry(string id, string host, string sequence = "CAS_tidepool") =>
        new() { ["mst_gacha_id"] = id, ["mst_chara_id"] = host, ["seq_name"] = sequence };

    protected static TweenCtrl Tweens(string name) => SceneObject.Find(name)!.Get<TweenCtrl>()!;

    /// <summary>Starts something that calls back; what is returned counts the calls.</summary>
    protected static Func<int> Calls(Action<Action> start)
    {
        int calls = 0;
        // The start runs at once, so a callback made within the call is already counted when this
        // returns. The returned function reads the live count, not a snapshot.
        start(() => calls++);
        return () => calls;
    }

    /// <summary>Plays on until it has called back.</summary>
    protected void Await(Action<Action> start, double seconds = 20) => Await(Calls(start), seconds);

    /// <summary>
    /// Passes on a count above zero, so a callback that has already come ends the wait straight
    /// away.
    /// </summary>
    protected void Await(Func<int> calls, double seconds = 20) => Player.StepUntil(() => calls() > 0, seconds, "the callback");

    /// <summary>
    /// Without arguments the list of gachas is empty, which is enough where no banner matters.
    /// </summary>
    protected void Init(params Json[] gachas) => Await(done => Gacha.Init(new Json { ["gachas"] = Json.Array(gachas) }, true, done));

    /// <summary>Gives the controller what the gacha screen would.</summary>
    protected NotingSheet LendPanels()
    {
        // Until this is called the controller has no panels, a state that some tests need; call it
        // only after those checks. The decline button starts inactive, so that its being active
        // later means an offer.
        var sheet = new SceneObject("Sheet").Add<NotingSheet>();
        (Gacha.gscom, Gacha.gsbcom, Gacha.cardList) = (sheet, Tweens("SheetBack"), Tweens("Cards"));
        Gacha.gsdb = new SceneObject("Decline") { Active = false };
        return sheet;
    }
}

/// <summary>Writes down what is asked of it; showing and hiding take half a second.</summary>
public sealed class NotingSheet : GachaSheet
{
    /// <summary>
    /// The time on the game's clock until which IsExec reports that the sheet is moving.
    /// </summary>
    double busyUntil;

    public List<string> Asked { get; } = [];

    public override void Disp(bool b)
    {
        Asked.Add(b ? "show" : "hide");
        busyUntil = Clock.Now + .5;
    }

    public override void DispChangeButton(bool b) => Asked.Add(b ? "offer" : "withdraw");

    public override void SetIcon(int r, int c, Action? act)
    {
        Asked.Add($"icon {r},{c}");
        // Calls back at once, so whoever waits for an icon to load goes on without delay and the
        // notes keep the order of the requests.
        act?.Invoke();
    }

    public override void GetEffect(int r, int c) => Asked.Add($"stamp {r},{c}");

    public override bool IsExec() => Clock.Now < busyUntil;
}
