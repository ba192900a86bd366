import QtQuick
import Orvanta

// A picture that is as sharp as the screen, also if it is drawn from a text.
Item {
    id: picture
    property url source
    property alias fillMode: image.fillMode
    property alias color: back.color       // behind it, where it is transparent

    Rectangle { id: back; anchors.fill: parent; color: "transparent" }
    Image {
        id: image
        anchors.fill: parent
        source: picture.source
        fillMode: Image.PreserveAspectFit
        sourceSize: Qt.size(width * Look.density, height * Look.density)
    }
}
