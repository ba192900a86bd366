import QtQuick
import Orvanta

// What stands behind everything until the game is ready.
Item {
    anchors.fill: parent
    Picture {
        objectName: "_titlePicture"
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        color: Look.secondary
    }
    Logo { anchors.horizontalCenter: parent.horizontalCenter; y: 60 }
}
