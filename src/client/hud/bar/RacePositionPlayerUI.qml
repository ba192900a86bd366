import QtQuick
import Orvanta

Item {
    id: entry
    width: 168
    height: 172

    Rectangle {  // the background of the portrait
        id: frame
        anchors.horizontalCenter: parent.horizontalCenter
        width: 108
        height: 108
        radius: 34
        color: own.visible ? Look.gold : Look.panel
        border { width: 6; color: Look.ink }
        Item { id: own; objectName: "_own"; visible: false }

        Picture { objectName: "_imageHeroIcon"; anchors { fill: parent; margins: 8 } }
        Item {
            id: fail
            objectName: "_playerFail"
            anchors.fill: parent
            visible: false
            Rectangle { anchors.fill: parent; radius: frame.radius; color: Look.ink; opacity: 0.65 }
            Picture { anchors { fill: parent; margins: 18 } source: Qt.resolvedUrl("../icons/cross.svg") }
        }
    }
    Item {
        objectName: "_round"
        x: 94
        y: -8
        Row {
            spacing: -8
            Repeater { model: 2; Heart { objectName: "_hearts" } }
        }
    }
    HealthBar {
        objectName: "_hpProgressBar"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 98
        width: 124
        height: 24
        visible: !fail.visible
    }
    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 126
        width: name.width + 24
        height: 34
        radius: height / 2
        color: Qt.alpha(Look.ink, 0.85)
    }
    Label {
        id: name
        objectName: "_textPlayerName"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 126
        width: Math.min(implicitWidth, parent.width - 24)
        height: 34
        horizontalAlignment: Text.AlignHCenter
        elide: Text.ElideRight
        color: own.visible ? Look.gold : Look.textOnColor
        font { pixelSize: 22; weight: Look.heavy }
    }
    Item {
        objectName: "_point"
        x: 126
        y: -12
        visible: false
        BigLabel { objectName: "_pointText"; anchors.horizontalCenter: parent.horizontalCenter; size: 56; color: Look.gold; text: "0" }
    }
}
