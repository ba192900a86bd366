import QtQuick
import QtQuick3D
import Orvanta

Node {
    id: writing

    property string text
    property url picture
    property color color: "white"
    property real lineHeight: 50
    property real lineWidth: 0  // the maximum width in line heights; 0 never wraps
    property bool outlined: true

    component Letters: Text {
        text: writing.text
        textFormat: Text.PlainText  // it may come from another player, so it can't have markup
        width: writing.lineWidth > 0 ? Math.min(implicitWidth, 96 * writing.lineWidth) : implicitWidth
        wrapMode: Text.Wrap
        maximumLineCount: writing.lineWidth > 0 ? 4 : 100
        font { family: Look.font; pixelSize: 80; weight: Look.heavy }
        horizontalAlignment: Text.AlignHCenter
    }

    Node {
        // The text is drawn large and scaled down, so that it stays sharp in a close-up.
        scale: Qt.vector3d(writing.lineHeight / 96, writing.lineHeight / 96, 1)

        Item {
            x: -width / 2
            y: -height / 2
            width: (icon.visible ? icon.width : letters.width) + 16
            height: (icon.visible ? icon.height : letters.height) + 16
            // Draws the text into a texture, which is only updated when the text changes.
            layer { enabled: true; mipmap: true; smooth: true }

            Repeater {
                model: writing.outlined ? 8 : 0
                Letters {
                    x: 8 + 7 * Math.cos(index * Math.PI / 4)
                    y: 8 + 7 * Math.sin(index * Math.PI / 4)
                    color: Look.ink
                }
            }
            Letters { id: letters; x: 8; y: 8; color: writing.color }
            Image {
                id: icon
                x: 8
                y: 8
                width: 96
                height: 96
                visible: source != ""
                source: writing.picture
                sourceSize: Qt.size(width * 2, height * 2)
            }
        }
    }
}
