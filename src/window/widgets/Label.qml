import QtQuick
import Orvanta

// A text in the game's font.
Text {
    color: Look.text
    linkColor: Look.secondary
    font.family: Look.font
    font.pixelSize: Look.body
    font.weight: Look.plain
    textFormat: Text.PlainText
    verticalAlignment: Text.AlignVCenter
}
