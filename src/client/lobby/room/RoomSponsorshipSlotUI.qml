import QtQuick
import Orvanta

Item {
    implicitHeight: 112

    ButtonArea {
        id: slot
        objectName: "_btnSponsorship"
        anchors.fill: parent
        Block {
            anchors { fill: parent; rightMargin: 6 }
            color: slot.hovered ? Qt.lighter(Look.secondary, 1.08) : Look.secondary
            pressed: slot.pressed
            Picture { objectName: "_imgIcon"; x: 16; anchors.verticalCenter: parent.verticalCenter; width: 76; height: 76 }
            Label {
                objectName: "_textName"
                x: 110
                width: parent.width - x - 90
                height: parent.height
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 20
                color: Look.textOnColor
                font { pixelSize: 32; weight: Look.heavy }
            }
            Rectangle {  // the number of the stadium that unlocks the sponsorship
                anchors { right: parent.right; rightMargin: 18; verticalCenter: parent.verticalCenter }
                width: 52
                height: 52
                radius: 26
                color: Look.gold
                Label { objectName: "_textStadium"; anchors.centerIn: parent; font { pixelSize: 28; weight: Look.heavy } }
            }
            Rectangle { objectName: "_panelDeactive"; anchors.fill: parent; radius: Look.radius; color: Qt.alpha(Look.ink, 0.55) }
        }
    }
}
