import QtQuick
import Orvanta

ScreenFrame {
    Rectangle {
        objectName: "_numbers"
        visible: false
        x: Look.gap
        anchors { bottom: parent.bottom; bottomMargin: Look.gap }
        width: numbers.width + 2 * Look.gap
        height: numbers.height + Look.gap
        radius: Look.radius
        color: Look.dim
        Column {
            id: numbers
            anchors.centerIn: parent
            Repeater {
                model: ["OVFPSCounter", "RoomInfoText", "BuildSignatureText"]
                Label {
                    required property string modelData
                    objectName: modelData
                    Game.components: [{ type: modelData }]
                    color: Look.textOnColor
                    font.pixelSize: Look.small
                }
            }
        }
    }
    OptimizeDebuger { objectName: "_objects"; visible: false; Game.components: [{ type: "OptimizeDebuger" }] }
}
