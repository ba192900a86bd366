pragma Singleton
import QtQuick

// The light that all of the stage stands in, and the sky.
QtObject {
    property QtObject backdrop  // the level's; it may have another sun and sky

    property vector3d sunDirection: Qt.vector3d(-0.35, 0.72, 0.6)
    property color morningSun: "#857c68"
    property color sun: backdrop?.sun ?? morningSun
    property color sky: "#a3adbf"
    property color ground: "#8e7f9c"
    property color morningZenith: "#7cc8f2"
    property color morningHorizon: "#dff4fb"
    property color zenith: shaded(backdrop?.zenith ?? morningZenith)     // the sky's colours, from above ...
    property color horizon: shaded(backdrop?.horizon ?? morningHorizon)  // ... to where it meets the land
    property color light: backdrop?.light ?? "white"        // over what is far away
    property real lit: backdrop?.visible ? backdrop.lit : 1
    Behavior on lit { NumberAnimation { duration: 600 } }
    readonly property color dusk: "#9ba2d6"
    property real hazeStart: 3         // cells behind the track where things begin to fade ...
    property real hazeEnd: 80          // ... and where only the horizon's colour is left

    property vector3d eye              // where the camera is; the stage sets it
    property bool fine: false          // whether a graphics card draws it; the stage sets that too
    property bool rich: false          // and whether it can bend and blur the picture
    property int panes: 0              // of glass, before it

    property bool dusty: true      // a portrait has no dust, sparks or smoke in it

    // What lies over all of the stage says so here; it isn't drawn as long as `hidesStage` holds there.
    property QtObject cover

    // What the level's theme makes of a picture of this quality; none if nothing.
    function editsFor(quality) {
        let best = null
        for (let i = 0; backdrop?.visible && i < backdrop.editValues.length; ++i) {
            const values = backdrop.editValues[i]
            if (values.quality <= quality && values.quality > (best?.quality ?? 0)) best = values
        }
        return best
    }
    function amounts(color, w) { return Qt.vector4d(color.r, color.g, color.b, w) }
    function farAway(color) { return amounts(shaded(Qt.rgba(color.r * light.r, color.g * light.g, color.b * light.b, 1)), 1) }
    // Ground and background when the level's lights are out. Whoever matters stays bright, and has all eyes.
    function shaded(color) {
        const of = (all, left) => all * (left + (1 - left) * lit)
        return Qt.rgba(of(color.r, dusk.r), of(color.g, dusk.g), of(color.b, dusk.b), 1)
    }
}
