import QtQuick
import Orvanta

// A disc that grows until it covers everything, and then opens from its middle.
Item {
    id: transition
    readonly property real reach: Math.hypot(width, height) + 40  // from corner to corner
    property real cover: 0  // how far the disc has grown; at 1, it covers the screen
    property real hole: 0   // how far the disc has opened from its middle
    readonly property real lag: 0.18  // how far the second colour is behind the first one

    anchors.fill: parent

    TouchArea {
        anchors.fill: parent
        visible: animation.running
        Repeater {
            model: [{ color: Look.gold, lag: 0 }, { color: Look.secondary, lag: transition.lag }]
            Rectangle {
                required property var modelData
                readonly property real ringWidth: Math.max(0, transition.cover - modelData.lag) * transition.reach / 2
                readonly property real holeSize: Math.max(0, transition.hole - transition.lag + modelData.lag) * transition.reach
                anchors.centerIn: parent
                width: holeSize + 2 * ringWidth
                height: width
                radius: width / 2
                color: "transparent"
                border { width: ringWidth; color: modelData.color }
            }
        }
    }
    SequentialAnimation {
        id: animation
        objectName: "Transition"
        PropertyAction { target: transition; property: "hole"; value: 0 }
        NumberAnimation { target: transition; property: "cover"; from: 0; to: 1.2; duration: 260; easing.type: Easing.InQuad }
        ScriptAction { script: transition.Game.call("OnSceneTransition") }
        NumberAnimation { target: transition; property: "hole"; to: 1.2; duration: 320; easing.type: Easing.InOutQuad }
    }
}
