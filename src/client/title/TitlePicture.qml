import QtQuick
import Orvanta

// The background of the title and the loading screens.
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
