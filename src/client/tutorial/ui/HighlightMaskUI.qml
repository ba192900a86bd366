import QtQuick
import Orvanta

ScreenFrame {
    id: mask
    // HighlightMaskUI.cpp sets the first three.
    property real inMenu: 0  // 1 in the lobby, where keys can move the focus to the highlighted element
    property real isUnexpected: 0     // 1 if the tutorial has just started in the lobby
    property real hasJustAppeared: 0  // 1 for the first `hurry` seconds
    property real hurry: 0.4
    // An unexpected highlight lets presses through at first. If such a press opens a screen, that ends the
    // tutorial.
    readonly property bool givesWay: isUnexpected && hasJustAppeared
    enabled: shown && !givesWay
    takesKeys: inMenu && !givesWay
    keysPause: isUnexpected ? 0 : 1000 * hurry

    TouchArea {
        objectName: "_dimImage"
        property real dimmed: 1
        anchors.fill: parent
        Rectangle {
            anchors.fill: parent
            visible: parent.dimmed
            color: mask.inMenu ? Look.dim : Qt.alpha(Look.dim, 0.35)  // the signs in the level stay readable
        }
    }
    Item {
        id: effect
        objectName: "_effectTransform"
        property point pivot: Qt.point(0.5, 0.5)
        property real grown: 0.5
        property real period: 0.8
        property real wave: 0
        Rectangle {
            readonly property real beyond: 8 + 40 * effect.grown * effect.wave
            anchors { fill: parent; margins: -beyond }
            radius: Look.radius + beyond
            color: "transparent"
            border { color: Look.gold; width: 10 }
            opacity: 1 - effect.wave
        }
        NumberAnimation on wave {
            running: mask.shown && effect.period > 0
            loops: Animation.Infinite
            from: 0
            to: 1
            duration: 1000 * effect.period
            easing.type: Easing.OutCubic
        }
    }
}
