import QtQuick
import Orvanta

// Bursts out of its place.
Item {
    property point pivot: Qt.point(0.5, 0.5)
    Picture {
        objectName: "_picture"
        anchors.fill: parent
        NumberAnimation on scale { from: 0; to: 1; duration: 180; easing.type: Easing.OutBack }
    }
}
