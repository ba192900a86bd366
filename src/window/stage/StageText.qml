import QtQuick
import QtQuick3D
import Orvanta

// A text or a picture in the world. The component WorldText sets its properties.
Node {
    id: writing

    property string text
    property url picture
    property color color: "white"
    property real lineHeight: 50
    property real maxWidthInLineHeights: 0  // 0 never wraps
    property bool outlined: true

    // The text is drawn large and scaled down, so that it stays sharp in a close-up.
    readonly property real drawnHeight: 96  // of a line
    readonly property real outlineWidth: 7
    readonly property real margin: 8        // leaves room for the outline

    component Letters: Text {
        text: writing.text
        textFormat: Text.PlainText  // it may come from another player, so it can't have markup
        width: writing.maxWidthInLineHeights > 0 ? Math.min(implicitWidth, writing.drawnHeight * writing.maxWidthInLineHeights) : implicitWidth
        wrapMode: Text.Wrap
        maximumLineCount: writing.maxWidthInLineHeights > 0 ? 4 : 100
        font { family: Look.font; pixelSize: 80; weight: Look.heavy }
        horizontalAlignment: Text.AlignHCenter
    }

    Node {
        scale: Qt.vector3d(writing.lineHeight / writing.drawnHeight, writing.lineHeight / writing.drawnHeight, 1)

        Item {
            x: -width / 2
            y: -height / 2
            width: (icon.visible ? icon.width : letters.width) + 2 * writing.margin
            height: (icon.visible ? icon.height : letters.height) + 2 * writing.margin
            // Draws the text into a texture, which is only updated when the text changes.
            layer { enabled: true; mipmap: true; smooth: true }

            Repeater {  // the outline: copies of the text, moved into eight directions
                model: writing.outlined ? 8 : 0
                Letters {
                    x: writing.margin + writing.outlineWidth * Math.cos(index * Math.PI / 4)
                    y: writing.margin + writing.outlineWidth * Math.sin(index * Math.PI / 4)
                    color: Look.ink
                }
            }
            Letters { id: letters; x: writing.margin; y: writing.margin; color: writing.color }
            Image {
                id: icon
                x: writing.margin
                y: writing.margin
                width: writing.drawnHeight
                height: writing.drawnHeight
                visible: source != ""
                source: writing.picture
                sourceSize: Qt.size(width * 2, height * 2)
            }
        }
    }
}
