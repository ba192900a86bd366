import QtQuick
import Orvanta

Item {
    id: mark
    property point pivot: Qt.point(0.5, 0.8)  // the picture covers the face
    width: 130
    height: 130
    Picture {
        id: picture
        objectName: "_picture"
        anchors.fill: parent
        NumberAnimation on scale { from: 0; to: 1; duration: 300; easing.type: Easing.OutBack }
    }
}
