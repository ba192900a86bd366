import QtQuick
import Orvanta

Text {
    color: Look.text
    linkColor: Look.secondary
    font.family: Look.font
    font.pixelSize: Look.body
    font.weight: Look.plain
    textFormat: Text.PlainText
    verticalAlignment: Text.AlignVCenter
}
