import QtQuick
import Orvanta

// A disc that grows until it covers everything, and then opens from its middle.
Item {
    id: transition
    readonly property real reach: Math.hypot(width, height) + 40  // from corner to corner
    property real cover: 0
    property real hole: 0

    anchors.fill: parent

    TouchArea {
        anchors.fill: parent
        visible: animation.running
        Repeater {
            model: [{ color: Look.gold, late: 0 }, { color: Look.secondary, late: 0.18 }]
            Rectangle {
                required property var modelData
                readonly property real thick: Math.max(0, transition.cover - modelData.late) * transition.reach / 2
                readonly property real inside: Math.max(0, transition.hole - 0.18 + modelData.late) * transition.reach
                anchors.centerIn: parent
                width: inside + 2 * thick
                height: width
                radius: width / 2
                color: "transparent"
                border { width: thick; color: modelData.color }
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
