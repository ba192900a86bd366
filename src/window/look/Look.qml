pragma Singleton
import QtQuick

// What everything on the screen has in common. Sizes are in points of a screen of 1920 x 1080.
QtObject {
    // Of the picture to a point, and whether the window shows it larger. The game sets both.
    property real dots: 1
    property bool stretched: false
    // As many as pictures are drawn with: only in steps, or they would be drawn anew with each move of the window's edge.
    readonly property real density: Math.max(0.5, Math.ceil(dots * 4) / 4)

    // Colours. White words can be read on all that buttons are made of.
    readonly property color primary: "#f2650a"       // the one thing to do next
    readonly property color secondary: "#2f6fed"     // everything else that can be pressed
    readonly property color good: "#22a35e"
    readonly property color bad: "#e5484d"
    readonly property color danger: "#e0115f"        // the dead zone
    readonly property color panel: "#ffffff"
    readonly property color field: "#ece9f4"         // what can be filled: inputs, tracks
    readonly property color edge: "#cfc9df"
    readonly property color text: "#2b2342"
    readonly property color textOnColor: "#ffffff"
    readonly property color textFaint: "#716a8c"
    readonly property color ink: "#2b2342"           // the line around what one can touch
    readonly property color dim: "#a0201a3c"         // between a popup and what is below it
    readonly property color shadow: "#382b2342"      // below what floats above the rest

    // Colours of the world
    readonly property color dozavi: "#ff5238"
    readonly property color zivor: "#ffc220"
    readonly property color zuziru: "#8b4dff"
    readonly property color reru: "#1f8fff"
    readonly property color dudad: "#22b56b"
    readonly property color doze: "#ff6fae"
    readonly property color veze: "#16bfc4"
    readonly property color ravazo: "#3b3a78"
    readonly property color mine: "#ffffff"          // the line around one's own runner
    readonly property color gold: "#ffd23f"
    readonly property color dust: "#fff6e4"
    // What works together in a level has the same one. Red and blue are those of two-state blocks.
    readonly property list<color> groups: ["#2fbf71", "#b15cff", "#ff9a2e", "#ff6fae", "#18c6c0", "#c8d22e"]
    // How rare something is: common, rare, epic, legendary, mythic.
    readonly property list<color> rarities: ["#239a63", "#2680f0", "#8b4dff", "#ffab1f", "#f0305f"]
    readonly property list<color> stadiums: [secondary, good, zuziru, "#0f9398", "#3f55c8", "#d84a8a"]
    // A player's tier: bronze, silver, gold, and what lies beyond.
    readonly property list<color> tiers: ["#c58a5c", "#8f9dbb", "#f5a81c", "#2f8fff", "#8b4dff"]

    // Type
    readonly property string font: "NanumSquareRound"
    readonly property int plain: Font.Bold           // thinner ones get lost on a phone
    readonly property int heavy: Font.ExtraBold      // titles, buttons, names: what is read at a glance
    readonly property int small: 26
    readonly property int body: 34
    readonly property int title: 52
    readonly property int huge: 96

    // Space
    readonly property int gap: 24
    readonly property int margin: 40
    readonly property int radius: 24
    readonly property int depth: 10                  // how far blocks stand up
    readonly property int touch: 96                  // the smallest height of what a thumb should hit

    // Time, in milliseconds
    readonly property int instant: 80                // the answer to a press
    readonly property int screen: 200                // a screen comes or goes
    readonly property int surprise: 800              // a result is there before its player stops jumping
}
