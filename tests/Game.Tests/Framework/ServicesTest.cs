using GlassTide.Server;

namespace GlassTide.Tests;

/// <summary>A test with the long-lived services and an empty screen below them.</summary>
public abstract class ServicesTest : HeadlessTest
{
    protected ServicesTest()
    {
        Beginning.Prepare();
        GameServer.Install();
        Services = SceneFiles.Template("services")!.Copy();
        Services.Survive();
        Step();
    }

    protected SceneObject Services { get; }
}
