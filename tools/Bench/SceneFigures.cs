/*
 * Times how long a world step takes after a scene of 500 objects is loaded from XML files. Measure
 * writes a scene and a row template to a temporary folder, points SceneFiles at it, then loads and
 * steps the scene 80 times and yields one figure from the median of the last 60 rounds. The folder
 * has to stay until the last round, as each one reads the files again.
 */
using System.Text;

namespace GlassTide.Bench;

/// <summary>A scene of 500 objects from its file, as menus write them: rows of a template with sprites, labels and buttons.</summary>
sealed class SceneFigures : IFigures
{
    public IEnumerable<Figure> Measure()
    {
        ComponentTypes.Add(typeof(SceneFigures).Assembly);
        var scene = new StringBuilder("<scene><object name=\"Root\"><UiRoot/>");
        // Row 3, for example, becomes at="0,60" with the text 第3章.
        for (int i = 0; i < 125; i++)
            scene.Append($"<use template=\"row\" at=\"0,{i * 20}\" text=\"第{i}章\"/>");
        string folder = Directory.CreateTempSubdirectory("glasstide").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "scenes"));
        Directory.CreateDirectory(Path.Combine(folder, "templates"));
        File.WriteAllText(Path.Combine(folder, "scenes", "Many.xml"), scene.Append("</object></scene>").ToString());
        // This literal is not interpolated, so {text} reaches the file as it stands, for the
        // template to fill in.
        File.WriteAllText(Path.Combine(folder, "templates", "row.xml"), """
            <template name="row" text=""><object name="row">
              <Listener/>
              <object name="plate"><Sprite width="300" height="40" colour="#ffffffee"/></object>
              <object name="icon" at="-120,0"><Sprite picture="" width="32" height="32" depth="1"/></object>
              <object name="text" at="20,0">
                <Label text="{text}" size="20" depth="2"/><TweenAlpha from="0" to="1" duration="0.2" end="#row.Hit(1)"/>
              </object>
            </object></template>
            """);
        double[] times = new double[60];
        // Rounds -20 to -1 only warm up and leave no time behind.
        for (int i = -20; i < times.Length; i++)
        {
            SceneFiles.Folder = folder; // forgets what it has read
            Scenes.Load("Many");
            double time = Stopclock.ProcessorMilliseconds(static () => World.Step(1 / 60.0));
            if (i >= 0)
                times[i] = time;
        }
        // Counts the scene of the last round: 125 rows, each with its 3 children, make 500; Root
        // is left out.
        int objects = SceneObject.Find("Root")!.Children.Sum(row => 1 + row.Children.Count);
        Directory.Delete(folder, true);
        yield return new Figure($"loading a scene of {objects} objects from its file: ms", Stopclock.Median(times), 20, "and its first frame");
    }
}
