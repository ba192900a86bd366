import QtQuick
import Orvanta

Item {
    id: step
    property bool own: false
    implicitWidth: 290
    implicitHeight: 280

    Rectangle {
        anchors.fill: parent
        radius: Look.radius
        color: step.own ? Look.panel : "#38000000"
    }
    Column {
        anchors.centerIn: parent
        spacing: 6
        Picture { objectName: "_imgSubTierIcon"; anchors.horizontalCenter: parent.horizontalCenter; width: 130; height: 130 }
        Label {
            objectName: "_txtTierName"
            anchors.horizontalCenter: parent.horizontalCenter
            color: step.own ? Look.text : Look.textOnColor
            font.weight: Look.heavy
        }
        Label {
            objectName: "_txtTargetTrophyPoints"
            anchors.horizontalCenter: parent.horizontalCenter
            color: step.own ? Look.textFaint : Look.textOnColor
            font.pixelSize: Look.small
        }
    }
}
