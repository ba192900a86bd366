pragma Singleton
import QtQuick

// What everything on the screen has in common. Sizes are in points of a screen of 1920 x 1080.
QtObject {
    // Colours
    readonly property color primary: "#ff7a1a"       // the one thing to do next
    readonly property color secondary: "#2f6fed"     // everything else that can be pressed
    readonly property color good: "#2fbf71"
    readonly property color bad: "#e5484d"
    readonly property color panel: "#ffffff"
    readonly property color field: "#e8edf5"         // what can be filled: inputs, tracks
    readonly property color edge: "#c3cddc"
    readonly property color text: "#1d2540"
    readonly property color textOnColor: "#ffffff"
    readonly property color textFaint: "#66708a"
    readonly property color dim: "#a0101828"         // between a popup and what is below it

    // Type
    readonly property string font: "sans-serif"
    readonly property int small: 26
    readonly property int body: 34
    readonly property int title: 52
    readonly property int huge: 96

    // Space
    readonly property int gap: 24
    readonly property int margin: 40
    readonly property int radius: 24
    readonly property int touch: 96                  // the smallest height of what a thumb should hit

    // Time, in milliseconds
    readonly property int instant: 80                // the answer to a press
    readonly property int screen: 200                // a screen comes or goes
}
