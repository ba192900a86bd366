import QtQuick
import Orvanta

Item {
    id: thumbnail
    property color around: Look.panel  // the colour behind the picture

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
    // Covers the corners to make them round. A mask would cost much more time to draw.
    Rectangle {
        anchors { fill: parent; margins: -11 }
        radius: 36
        color: "transparent"
        border { color: thumbnail.around; width: 18 }
    }
}
