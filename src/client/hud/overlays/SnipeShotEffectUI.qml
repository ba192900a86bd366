import QtQuick
import Orvanta

// A picture that quickly grows from its centre.
Item {
    property point pivot: Qt.point(0.5, 0.5)
    Picture {
        objectName: "_picture"
        anchors.fill: parent
        NumberAnimation on scale { from: 0; to: 1; duration: 180; easing.type: Easing.OutBack }
    }
}
