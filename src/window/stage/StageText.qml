import QtQuick
import QtQuick3D
import Orvanta

Node {
    id: writing

    property string text
    property color color: "white"
    property real lineHeight: 50
    property bool outlined: true
    property bool onTop: false

    Node {
        // Drawn larger and made smaller, so that it stays sharp in a close-up.
        scale: Qt.vector3d(writing.lineHeight / 96, writing.lineHeight / 96, 1)

        Text {
            anchors.centerIn: parent
            text: writing.text
            color: writing.color
            font { family: Look.font; pixelSize: 80; weight: Font.Black }
            style: writing.outlined ? Text.Outline : Text.Normal
            styleColor: Look.ink
            horizontalAlignment: Text.AlignHCenter
        }
    }
}
