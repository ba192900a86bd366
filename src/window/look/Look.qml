pragma Singleton
import QtQuick

// The colours, sizes and times that all screens share. Sizes are in points of a screen of 1920 x 1080.
QtObject {
    // Set by GameWindow: how many pixels a point has in the rendered picture, and whether the window enlarges
    // that picture.
    property real pixelsPerPoint: 1
    property bool stretched: false
    // The pixels per point with which image files are rendered. It changes in steps, because each change
    // renders all images again, and it changes while the player resizes the window.
    readonly property real imageDensity: Math.max(0.5, Math.ceil(pixelsPerPoint * 4) / 4)

    // Colours. White text is readable on the first five, from `primary` to `danger`.
    readonly property color primary: "#f2650a"       // the button for what players usually do next
    readonly property color secondary: "#2f6fed"     // other buttons
    readonly property color good: "#22a35e"
    readonly property color bad: "#e5484d"
    readonly property color danger: "#e0115f"        // the dead zone
    readonly property color panel: "#ffffff"
    readonly property color field: "#ece9f4"         // text fields, tracks of sliders and progress bars
    readonly property color edge: "#cfc9df"
    readonly property color text: "#2b2342"
    readonly property color textOnColor: "#ffffff"
    readonly property color textFaint: "#716a8c"
    readonly property color ink: "#2b2342"           // outlines, and the edge of light text
    readonly property color dim: "#a0201a3c"         // covers what lies below a popup
    readonly property color shadow: "#382b2342"      // under panels and cards

    // Colours of the world
    readonly property color dozavi: "#ff5238"
    readonly property color zivor: "#ffc220"
    readonly property color zuziru: "#8b4dff"
    readonly property color reru: "#1f8fff"
    readonly property color dudad: "#22b56b"
    readonly property color doze: "#ff6fae"
    readonly property color veze: "#16bfc4"
    readonly property color ravazo: "#3b3a78"
    readonly property color mine: "#ffffff"          // the outline of the player's own runner
    readonly property color gold: "#ffd23f"
    readonly property color dust: "#fff6e4"
    // Level objects that switch each other share one of these colours. Red and blue are left out, because they
    // are the colours of two-state blocks.
    readonly property list<color> groups: ["#2fbf71", "#b15cff", "#ff9a2e", "#ff6fae", "#18c6c0", "#c8d22e"]
    // By rarity: common, rare, epic, legendary, mythic.
    readonly property list<color> rarities: ["#239a63", "#2680f0", "#8b4dff", "#ffab1f", "#f0305f"]
    // By stadium.
    readonly property list<color> stadiums: [secondary, good, zuziru, "#0f9398", "#3f55c8", "#d84a8a"]
    // By the player's tier: bronze, silver, gold, and two higher ones.
    readonly property list<color> tiers: ["#c58a5c", "#8f9dbb", "#f5a81c", "#2f8fff", "#8b4dff"]

    // Type
    readonly property string font: "NanumSquareRound"
    readonly property int plain: Font.Bold           // thinner weights are hard to read on small screens
    readonly property int heavy: Font.ExtraBold      // for titles, buttons and names
    readonly property int small: 26
    readonly property int body: 34
    readonly property int title: 52
    readonly property int huge: 96

    // Space
    readonly property int gap: 24
    readonly property int margin: 40
    readonly property int radius: 24
    readonly property int depth: 10                  // the height of a Block's side
    readonly property int touch: 96                  // the minimum width and height of what players touch

    // Time, in milliseconds
    readonly property int instant: 80                // a control reacts to a press
    readonly property int screen: 200                // a screen fades in or out
    readonly property int reactionTime: 800          // a menu that appears in a race ignores presses
    readonly property int readingTime: 1200          // the result of a race ignores presses
}
