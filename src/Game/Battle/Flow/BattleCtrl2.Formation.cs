using System.Globalization;

namespace GlassTide;

// Where the two sides stand, and the camera. The battlefield brings an anchor and a reference camera for each of its locations.
public partial class BattleCtrl2
{
    const string SlotMark = "CHAR_";

    /// <summary>Where the two digits stand in a slot's name: "SLOTP_CHAR_01".</summary>
    const int SlotDigitsAt = 11;

    /// <summary>Carries the main camera and takes the rig's pose.</summary>
    [Required] public SceneObject m_mainCamRoot = null!;

    [Required] public Camera m_mainCam = null!;
    [Required] public BattleCamera2 m_btlCamScr = null!;

    /// <summary>The parent of both formations.</summary>
    [Required] public SceneObject m_characterRoot = null!;

    [Required] public PositionData m_positionData = null!;

    /// <summary>The current formation of each side.</summary>
    [NotAuthored] public SceneObject? m_playerPositions, m_enemyPositions;

    /// <summary>What the camera looks at when it zooms in on a whole side.</summary>
    [NotAuthored] public SceneObject? m_playerZoomPos, m_enemyZoomPos;

    /// <summary>Where effects that hit a whole side are shown.</summary>
    [NotAuthored] public SceneObject? m_playerLargeMagicEffectPos, m_enemyLargeMagicEffectPos;

    /// <summary>The battlefield's anchors.</summary>
    List<SceneObject> m_positionTransforms = [];

    public SceneObject? GetZoomPosition(bool playerSide) => playerSide ? m_playerZoomPos : m_enemyZoomPos;

    /// <summary>The slot of that number in a side's formation; any slot for a negative number.</summary>
    public SceneObject? GetCharaPosition(bool playerSide, int posNo)
    {
        var slots = Tree(playerSide ? m_playerPositions : m_enemyPositions);
        return slots.ElementAtOrDefault(_FindCharaPosition(slots, _GetCharaPositionName(posNo)));
    }

    public void _ApplyCamera()
    {
        m_mainCamRoot.Position = m_btlCamScr.position;
        m_mainCamRoot.Rotation = m_btlCamScr.rotation;
        m_mainCam.FieldOfView = m_btlCamScr.fieldOfView * m_mainCam.Viewport.W;
        m_mainCam.Near = m_btlCamScr.nearClipPlane;
        m_mainCam.Far = m_btlCamScr.farClipPlane;
    }

    void _UpdateCamera()
    {
        if (!CASeqMan.isCamActive)
            _ApplyCamera();
    }

    void InitLocation()
    {
        if (m_positionTransforms.Count == 0)
            m_positionTransforms = Tree(SceneObject.FindByTag("CharaPosition"));
    }

    void SetLocation(int location, bool setPlayer, bool setEnemy, bool camNoChange)
    {
        if (setPlayer && m_player.Length > 0)
        {
            _SetTeamLocation(location, m_positionTransforms, m_positionData.ForPlayers(Info), ref m_playerPositions, m_player);
            m_playerLargeMagicEffectPos = _FindLargeMagicEffectPos(m_playerPositions);
            m_playerZoomPos = _FindZoomPos(m_playerPositions);
        }
        if (setEnemy && m_enemy.Length > 0)
        {
            var formation = Info.isPVP ? m_positionData.m_enemy4 : m_positionData.ForEnemies(m_enemy.Select(unit => unit.param.positionNo));
            _SetTeamLocation(location, m_positionTransforms, formation, ref m_enemyPositions, m_enemy);
            m_enemyLargeMagicEffectPos = _FindLargeMagicEffectPos(m_enemyPositions);
            m_enemyZoomPos = _FindZoomPos(m_enemyPositions);
        }
        if (camNoChange)
            return;
        m_btlCamScr.Init(location);
        _ApplyCamera();
    }

    void _SetTeamLocation(int location, List<SceneObject> positionTrans, SceneObject posPrefab, ref SceneObject? positionObj, CharCtrl2[] characters)
    {
        if (positionObj)
        {
            foreach (var unit in characters)
                unit.Owner.SetParent(m_characterRoot);
            positionObj.Destroy();
        }
        positionObj = posPrefab.Copy(m_characterRoot);
        foreach (var unit in characters)
            unit.posNo = unit.param.positionNo;
        _SetTeamPosition(location, positionTrans, m_characterRoot, positionObj, characters);
    }

    /// <summary>Hangs every unit on the slot of its number. Who has none, or finds it taken, gets the first free slot and its number.</summary>
    static void _SetTeamPosition(int location, List<SceneObject> posRoots, SceneObject charaRoot, SceneObject posData, CharCtrl2[] characters)
    {
        if (posRoots.FindLast(anchor => anchor.Name == $"POS_{location:00}") is not { } ground)
        {
            Log.Warn($"The battlefield \"{Info.m_bg}\" has no location {location}: the fighters have nowhere to stand");
            return;
        }
        charaRoot.LocalPosition = ground.Position;
        charaRoot.LocalRotation = ground.Rotation;
        charaRoot.LocalScale = ground.LocalScale;
        var free = Tree(posData);
        var unplaced = new List<CharCtrl2>();
        foreach (var unit in characters)
        {
            if (unit.posNo > 0 && TakeSlot(_GetCharaPositionName(unit.posNo)) is { } own)
                unit.SetPosition(own);
            else
                unplaced.Add(unit);
        }
        foreach (var unit in unplaced)
        {
            if (TakeSlot(SlotMark) is not { } slot)
                break;
            unit.SetPosition(slot);
            unit.posNo = SlotNumber(slot.Name);
        }
        foreach (var unit in characters)
            unit.reposition();

        SceneObject? TakeSlot(string name)
        {
            var slot = free.ElementAtOrDefault(_FindCharaPosition(free, name));
            if (slot)
                free.Remove(slot);
            return slot;
        }
    }

    static int SlotNumber(string name) =>
        name.Length >= SlotDigitsAt + 2 && int.TryParse(name.AsSpan(SlotDigitsAt, 2), CultureInfo.InvariantCulture, out int number) ? number : -1;

    static string _GetCharaPositionName(int posNo) => posNo < 0 ? SlotMark : $"{SlotMark}{posNo:00}";

    static int _FindCharaPosition(List<SceneObject> array, string objName) => array.FindIndex(slot => slot.Name.Contains(objName));

    static SceneObject? _FindObjectPos(SceneObject? parent, string objName) => parent ? parent.Child(objName) : null;

    static SceneObject? _FindZoomPos(SceneObject? parent) => _FindObjectPos(parent, "ZOOM_01");

    static SceneObject? _FindLargeMagicEffectPos(SceneObject? parent) => _FindObjectPos(parent, "BFX_01");

    /// <summary>An object and all below it, depth first.</summary>
    static List<SceneObject> Tree(SceneObject? top) => top ? [top, .. top.Children.SelectMany(Tree)] : [];
}
