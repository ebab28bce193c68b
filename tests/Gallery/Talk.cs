/*
 * Shows a figure, a text window and two answer buttons, all led by an HTML page. Build registers
 * the model and animator controllers, offers the scene's XML and loads it; TalkWindow then loads
 * talk.html into the HiddenPage on its own object. Each message from the page is JSON with an id
 * and a command, and runs as a coroutine. Once the line has been shown or a button clicked, the
 * page's "answer" is called with that same id, so that it can match the result to its request.
 */
using System.Numerics;

namespace GlassTide.Gallery;

/// <summary>A hidden page leads a talk: it posts what to say and to ask, and is told when that is done.</summary>
sealed class Talk : IExhibit
{
    public void Build()
    {
        // The scene below refers to the model and both controllers by these names, so they are
        // registered before it is loaded.
        Model.Library.Add("doll", Model.Read("doll", Doll.Glb()));
        AnimatorController.Library.Add("doll_body", AnimatorController.Read("doll_body", Dolls.Body));
        AnimatorController.Library.Add("doll_face", AnimatorController.Read("doll_face", Dolls.Face));
        SceneFiles.Offer("scenes/Talk.xml", """
            <scene>
              <object name="eye" at="0.2,0.72,-1.6"><Camera fieldOfView="30" background="#a9dcf2" mask="1"/></object>
              <object name="doll" angles="0,180,0">
                <Figure modelName="doll"/><Animator controllerName="doll_body"/>
                <object name="face"><Animator controllerName="doll_face"/></object>
              </object>
              <object name="screen" at="0,0,-10"><Camera orthographic="true" depth="60" clear="Depth" mask="32"/></object>
              <object name="root" layer="gui"><UiRoot/><HiddenPage/><TalkWindow name="#name" line="#line" first="#first" second="#second" face="#face"/>
                <object name="window" at="0,-218" layer="gui"><Sprite picture="panel_milk" width="880" height="168"/>
                  <object name="plate" at="-330,84" layer="gui"><Sprite picture="name_plate" width="180" height="44" depth="1"/></object>
                  <object name="name" at="-330,84" layer="gui"><Label style="button_azure" depth="2"/></object>
                  <object name="line" at="-390,44" layer="gui"><Label style="talk" depth="2" pivot="TopLeft" width="780" height="110"/></object>
                </object>
                <object name="first" at="270,130" layer="gui" active="false"><Sprite picture="answer_night" width="420" height="60"/><Button/>
                  <object name="text" layer="gui"><Label style="button_azure" depth="1"/></object></object>
                <object name="second" at="270,50" layer="gui" active="false"><Sprite picture="answer_night" width="420" height="60"/><Button/>
                  <object name="text" layer="gui"><Label style="button_azure" depth="1"/></object></object>
              </object>
            </scene>
            """);
        Scenes.Load("Talk");
    }
}

/// <summary>Carries out what the page asks for, one command after the other.</summary>
sealed class TalkWindow : Component
{
    [Required] public Label? Name { get; set; }
    [Required] public Label? Line { get; set; }
    [Required] public Button? First { get; set; }
    [Required] public Button? Second { get; set; }
    [Required] public Animator? Face { get; set; }

    HiddenPage page = null!;
    /// <summary>
    /// The id of the open question, kept because a click knows only which button it was. There is
    /// room for one, so the page has to await the answer before it asks again.
    /// </summary>
    long asked;

    protected override void OnStarted()
    {
        page = Get<HiddenPage>()!;
        page.Folder = Path.Combine(Folders.Program, "pages", "gallery");
        // The handlers are attached before the page is loaded, so that nothing it posts early on
        // is missed.
        page.Posted += text => StartTask(Obey(Json.Parse(text)!));
        First!.Clicked = () => Choose(0);
        Second!.Clicked = () => Choose(1);
        page.Load("talk.html");
    }

    /// <summary>
    /// A command other than "say" or "choose" does nothing and gets no answer, so a page that waits
    /// for one would wait on.
    /// </summary>
    System.Collections.IEnumerator Obey(Json command)
    {
        long id = command.GetLong("id");
        switch (command.GetText("command"))
        {
            case "say":
                (Name!.Text, Line!.Text) = (command.GetText("who"), command.GetText("text"));
                // The face parameter is 1 while letters appear and goes back to 0 before the
                // closing pause, so the mouth does not move on in silence.
                Face!.Set("face", 1);
                // One more letter shows every 0.04 seconds: a line of 25 letters takes about a
                // second, and with the pause after it the answer goes out after about two. An
                // empty line skips the loop and is answered after the pause alone.
                for (Line.Shown = 0; Line.Shown < Line.Text.Length; Line.Shown++)
                    yield return Wait.Seconds(0.04);
                Face.Set("face", 0);
                yield return Wait.Seconds(1);
                Answer(id, 0);
                break;
            case "choose":
                asked = id;
                // The command needs at least two options, as both buttons are filled by index;
                // further ones are not shown.
                var options = command.GetArray("options")!;
                Offer(First!, options[0].Text);
                Offer(Second!, options[1].Text);
                break;
        }
    }

    void Choose(int option)
    {
        // Both buttons go before the answer is sent, so that the page's next question can switch
        // them on without their being hidden again.
        First!.Owner.Active = Second!.Owner.Active = false;
        Answer(asked, option);
    }

    void Answer(long id, int result) => page.Call("answer", new Json { ["id"] = id, ["result"] = result }.ToText());

    static void Offer(Button button, string text)
    {
        button.Owner.Active = true;
        button.Owner.GetBelow<Label>()!.Text = text;
    }
}
