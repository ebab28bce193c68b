using System.Collections;

namespace GlassTide;

// From the title to the hub. A new player gets an account, a welcome and the download screen with its company; all others the ferry.
public partial class BootLoader2
{
    /// <summary>Set while a player has an account that the title's menu made, and has not been welcomed.</summary>
    const string NewcomerKey = "WelcomeDue";

    /// <summary>The welcome of a new player.</summary>
    [Required] public TweenCtrl m_firstBG = null!;

    /// <summary>A template with a <see cref="downloading_root"/> on its root.</summary>
    [Required] public SceneObject m_downloadPrefab = null!;

    /// <summary>The status of the last operation.</summary>
    int epSt;

    static EndPoints Service => EndPoints.s_inst!;

    void LeaveTitle()
    {
        m_titleRoot.Play(TweenGroup.Out);
        bool isNew = !EndPoints.AccountState || Settings.Has(NewcomerKey);
        Settings.Remove(NewcomerKey);
        if (isNew)
            m_firstBG.Play(TweenGroup.In);
        ph = isNew ? Phase.NewAccount : Phase.KnownAccount;
    }

    IEnumerator _StartReadyAsset(Action? act)
    {
        yield return m_sceneLoader.SetAssetVersions();
        act?.Invoke();
    }

    IEnumerator _StartCreateAccount(string code)
    {
        ph = Phase.CreatingAccount;
        yield return Service.ExCall(Service.create_user(code), EpAct, isCount: true);
        if (epSt == 0)
            ph = Phase.Welcome;
        else
            yield return TellAndRestart();
    }

    void OpenDownloadScreen()
    {
        m_sceneLoader.m_LoadingGUI2?.Active = false;
        // Among the services: it stays through the hub, until the home screen is ready.
        m_sceneLoader.m_LoadingGUID = m_downloadPrefab.Copy(m_sceneLoader.m_loadTop);
        ph = Phase.Downloading;
        m_sceneLoader.m_LoadingGUID.Get<downloading_root>()!.Init(BeginLogin);
    }

    void BeginLogin()
    {
        m_sceneLoader.LoadingGUIOn(true);
        ph = Phase.Login;
    }

    IEnumerator _StartLogin()
    {
        yield return _StartReadyAsset(null);
        yield return Service.ExCall(Service.login_dummy(), EpAct, isCount: false);
        if (epSt != 0)
        {
            yield return TellAndRestart();
            yield break;
        }
        yield return DL1st();
        m_sceneLoader.UpdateProgressPlus(1);
        yield return Service.ExCall(Service.masterdata2(), EpAct, isCount: false);
        m_sceneLoader.UpdateProgressPlus(1);
        _StartLogin_Part2();
    }

    /// <summary>Fetches the sounds that nobody should have to wait for later.</summary>
    IEnumerator DL1st()
    {
        if (File.Exists(EndPoints.get_master_cache_filename() + ".byte"))
            yield break;
        foreach (string name in DownloadList.first_sounds)
        {
            // Only missing files are fetched. A damaged one is noticed when it is played; reading all of them here would add a second to every start.
            if (!File.Exists(Path.Combine(NetworkConfig.TemporaryPath, name)))
                yield return m_sceneLoader.DownloadFile(name, null, useTemprary: !name.StartsWith(DownloadList.Music, StringComparison.Ordinal));
            m_sceneLoader.UpdateProgressPlus(1);
        }
    }

    void _StartLogin_Part2()
    {
        m_sceneLoader.UpdateProgressPlus(1);
        Settings.Remove(MyPageV2Kicker.NextKey);
        Settings.Remove(MyPageV2Kicker.MusicKey);
        Settings.SetInt(MyPageV2Kicker.FromBootKey, 1);
        m_sceneLoader.KickoffBuiltinScene = MyPageV2Kicker.Scene;
        m_sceneLoader.AssetBundleNames = ["CH_shader"];
        m_sceneLoader.Go();
    }

    void EpAct(int st, string txt) => epSt = st;

    IEnumerator TellAndRestart()
    {
        yield return ErrDlg.OpenSAErr(epSt);
        SceneLoader.GoHomeWithLogin();
    }
}
