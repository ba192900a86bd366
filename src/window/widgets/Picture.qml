import QtQuick
import Orvanta

// An image file. An SVG is rendered in the resolution of the screen.
Item {
    id: picture
    property url source
    property alias fillMode: image.fillMode
    property alias color: back.color       // the background of transparent images

    Rectangle { id: back; anchors.fill: parent; color: "transparent" }
    Image {
        id: image
        anchors.fill: parent
        source: picture.source
        fillMode: Image.PreserveAspectFit
        sourceSize: Qt.size(width * Look.imageDensity, height * Look.imageDensity)
    }
}
