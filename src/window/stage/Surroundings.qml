pragma Singleton
import QtQuick

// The light and the sky of the whole stage, and other settings that its models share.
QtObject {
    property QtObject backdrop  // the level's Backdrop, whose colours replace the defaults below

    property vector3d sunDirection: Qt.vector3d(-0.35, 0.72, 0.6)
    property color morningSun: "#857c68"
    property color sun: backdrop?.sun ?? morningSun
    property color sky: "#a3adbf"
    property color ground: "#8e7f9c"
    property color morningZenith: "#7cc8f2"
    property color morningHorizon: "#dff4fb"
    // The colours of the sky at the top and at the horizon.
    property color zenith: shaded(backdrop?.zenith ?? morningZenith)
    property color horizon: shaded(backdrop?.horizon ?? morningHorizon)
    property color light: backdrop?.light ?? "white"  // is multiplied with the colours of the landscape
    property real lit: backdrop?.visible ? backdrop.lit : 1  // 1 while the level's lights are on, 0 while they are off
    Behavior on lit { NumberAnimation { duration: 600 } }
    readonly property color dusk: "#9ba2d6"  // darkens ground and background while the lights are off
    // Distant objects fade into the colour of the horizon, between these distances behind the track in cells.
    property real hazeStart: 3
    property real hazeEnd: 80

    property vector3d eye              // the position of the camera; set by StageView
    property bool fine: false          // whether StageQuality is at least Medium; set by StageView
    property bool rich: false          // whether StageQuality is at least High; set by StageView
    property int panes: 0              // how many Glass items are visible; they blur the stage

    property bool dusty: true      // false hides all particles, for portraits

    // An item that can cover the whole stage. The stage isn't drawn while the item's `hidesStage` is true.
    property QtObject cover

    // Returns the EditValues of the level's theme for a StageQuality, or null if there are none.
    function editsFor(quality) {
        if (!backdrop?.visible) return null
        let best = null
        for (let i = 0; i < backdrop.editValues.length; ++i) {
            const values = backdrop.editValues[i]
            if (values.quality <= quality && values.quality > (best?.quality ?? 0)) best = values
        }
        return best
    }
    // Returns a colour in the form that shaders need. They use `w` for an opacity or another factor.
    function colorVector(color, w) { return Qt.vector4d(color.r, color.g, color.b, w) }
    // Returns the colour that a light has in the landscape behind the track, in the form that shaders need.
    function lightOnLandscape(color) {
        return colorVector(shaded(Qt.rgba(color.r * light.r, color.g * light.g, color.b * light.b, 1)), 1)
    }
    // Returns a colour of the ground or background, which is darker while the level's lights are off. Runners and
    // objects stay bright, so that they stand out.
    function shaded(color) {
        const darkened = (channel, duskChannel) => channel * (duskChannel + (1 - duskChannel) * lit)
        return Qt.rgba(darkened(color.r, dusk.r), darkened(color.g, dusk.g), darkened(color.b, dusk.b), 1)
    }
}
