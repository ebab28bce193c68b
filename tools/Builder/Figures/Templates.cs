namespace GlassTide.Builder.Figures;

/// <summary>The templates in the figures' bundles: a model with the components that the game drives it by.</summary>
static class Templates
{
    /// <summary>
    /// Blush, expressions and extras each have a clip player of their own, or one would end the other. The weapon is the default
    /// prop, for cut-ins; the model holder hides it for talks. A touch above the eyes is a pat on the head.
    /// </summary>
    public static string Talk(string name, string hand, Frame frame) => FormattableString.Invariant($"""
        <template name="{name}">
          <object name="{name}" tag="CharaRoot" layer="8">
            <Figure modelName="{name}"/><Animator controllerName="{name}"/><ClipPlayer/>
            <CharMotionCtrl/><CharMotionCtrl_c/><FacialEvent anim="#shape" meca="#shape"/><ExtraAnime anims="#extra"/><CharaColor/>
            <Blinking shut="eyesShut" wide="eyesWide" smiling="eyesHappy"/>
            <CADSetlist><cadsets id="normal" cads="#weapon"/><cadsets id="CADoff"/></CADSetlist>
            <CharLinker linkers="#weapon" linker_names="CH_Top hips chest back head face crown handL handR gripL gripR footL footR"/>
            <Collider shape="Capsule" centre="0,{frame.Height / 2:0.###},0" size="{.44f * frame.Girth:0.###},{frame.Height:0.###},0"/>
            <object name="shape"><Animator/><ClipPlayer/></object>
            <object name="extra"><ClipPlayer/></object>
            <object name="weapon"><HangsOn node="{hand}"/><Figure modelName="{name}_weapon"/></object>
            <object name="Bip001 Neck"><HangsOn node="neck"/></object>
            <object name="COL_HeadAbove"><HangsOn node="head"/>{OnHead(frame, .24f, 0, .42f)}</object>
            <object name="COL_HeadBelow"><HangsOn node="head"/>{OnHead(frame, .11f, .05f, .28f)}</object>
            <object name="COL_Spine1"><HangsOn node="chest"/><Collider shape="Capsule" size="{.22f * frame.Girth:0.###},0.28,0"/></object>
          </object>
        </template>
        """);

    static string OnHead(Frame frame, float up, float forward, float size) => FormattableString.Invariant(
        $"""<Collider shape="Sphere" centre="0,{up * frame.HeadSize:0.###},{forward * frame.HeadSize:0.###}" size="{Thrice(size * frame.HeadSize)}"/>""");

    static string Thrice(float size) => FormattableString.Invariant($"{size:0.###},{size:0.###},{size:0.###}");

    public static string Battle(string name) => $"""
        <template name="{name}">
          <object name="{name}" layer="char_sd">
            <Figure modelName="{name}"/><Animator controllerName="{name}"/><CharMotionCtrl/><SDModel/>
            <CharLinker linker_names="SDCH_Top SDCH_center01 SDCH_center02 SDCH_gauge02 SDCH_face02 SDCH_effect01 face crown back gripL gripR"/>
          </object>
        </template>
        """;
}
