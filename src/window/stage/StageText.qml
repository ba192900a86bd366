import QtQuick
import QtQuick3D
import Orvanta

Node {
    id: writing

    property string text
    property color color: "white"
    property real lineHeight: 50
    property bool outlined: true

    component Letters: Text {
        text: writing.text
        font { family: Look.font; pixelSize: 80; weight: Font.Black }
        horizontalAlignment: Text.AlignHCenter
    }

    Node {
        // Drawn larger and made smaller, so that it stays sharp in a close-up.
        scale: Qt.vector3d(writing.lineHeight / 96, writing.lineHeight / 96, 1)

        Item {
            Repeater {
                model: writing.outlined ? 8 : 0
                Letters {
                    x: -width / 2 + 7 * Math.cos(index * Math.PI / 4)
                    y: -height / 2 + 7 * Math.sin(index * Math.PI / 4)
                    color: Look.ink
                }
            }
            Letters { x: -width / 2; y: -height / 2; color: writing.color }
        }
    }
}
