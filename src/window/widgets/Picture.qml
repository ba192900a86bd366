import QtQuick
import Orvanta

// A picture that is as sharp as the screen, also if it is drawn from a text.
Item {
    id: picture
    property url source
    property real fill: 1                  // how much of it shows, from below
    property alias fillMode: image.fillMode
    property alias color: back.color       // behind it, where it is transparent

    Rectangle { id: back; anchors.fill: parent; color: "transparent" }
    Item {
        width: picture.width
        height: picture.height * picture.fill
        anchors.bottom: parent.bottom
        clip: picture.fill < 1
        Image {
            id: image
            width: picture.width
            height: picture.height
            anchors.bottom: parent.bottom
            source: picture.source
            fillMode: Image.PreserveAspectFit
            sourceSize: Qt.size(width * Look.density, height * Look.density)
        }
    }
}
