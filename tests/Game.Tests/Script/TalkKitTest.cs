namespace GlassTide.Tests;

/// <summary>A screen with the talk kit and the guide's window, and a controller that has the answer buttons, too.</summary>
public abstract class TalkKitTest : ScriptTest
{
    protected TalkKitTest()
    {
        ComponentTypes.Add(typeof(TalkController).Assembly);
        SceneFiles.Offer("templates/test_talk.xml", """
            <template name="test_talk">
              <use template="screen" depth="50">
                <object name="Script"><TalkController style="talk_kit guide_kit"/></object>
                <use template="button" name="below" at="330,100"><BtnOpe/><BtnElem/></use>
                <use template="talk_kit"/>
                <use template="guide_kit"/>
              </use>
            </template>
            """);
        Talk = Begin(SceneFiles.Template("test_talk")!.Copy().GetBelow<TalkController>()!);
    }

    protected ADVCmds Talk { get; }

    protected (string, string) Shown => TextWindow.Of(Talk);

    /// <summary>Lets the page's asset of that name be there.</summary>
    protected void LoadAsset(string name, string xml)
    {
        SceneFiles.Offer($"templates/{name}.xml", $"<template name=\"{name}\">{xml}</template>");
        Talk.dicLdAS[name] = SceneFiles.Template(name);
    }
}

public sealed class TalkController : ADVCmds
{
    protected override void RegisterOwn() => RegisterSel2();
}
