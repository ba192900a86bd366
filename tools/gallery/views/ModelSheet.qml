import QtQuick
import Orvanta

ScreenFrame {
    Rectangle { anchors.fill: parent; color: Look.field }
    Row {
        anchors.centerIn: parent
        spacing: Look.gap
        Repeater {
            model: [["Zivor", "Idle", -148], ["Dozavi", "Run", -120], ["Veze", "Win", -148]]
            Panel {
                required property var modelData
                width: 500
                height: 700
                ModelPicture {
                    anchors.fill: parent
                    asset: parent.modelData[0]
                    clip: parent.modelData[1]
                    turn: parent.modelData[2]
                }
            }
        }
    }
}
