import QtQuick
import Orvanta

Item {
    id: mark
    property point pivot: Qt.point(0.5, 0.8)   // over the face
    width: 130
    height: 130
    Image {
        id: picture
        objectName: "_picture"
        anchors.fill: parent
        sourceSize: Qt.size(260, 260)
        mipmap: true
        NumberAnimation on scale { from: 0; to: 1; duration: 300; easing.type: Easing.OutBack }
    }
}
