import QtQuick
import Orvanta

Item {
    id: thumbnail
    property color around: Look.panel  // what it lies on

    Rectangle {
        anchors.fill: parent
        color: Look.field
        Picture { anchors.centerIn: parent; width: 110; height: 110; opacity: 0.35; source: Qt.resolvedUrl("../../icons/world.svg") }
    }
    Image {
        objectName: "_image"
        anchors.fill: parent
        asynchronous: true
        fillMode: Image.PreserveAspectCrop
        opacity: status === Image.Ready ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Look.screen } }
    }
    Rectangle {  // its round corners, without a mask, which would cost far more
        anchors { fill: parent; margins: -11 }
        radius: 36
        color: "transparent"
        border { color: thumbnail.around; width: 18 }
    }
}
