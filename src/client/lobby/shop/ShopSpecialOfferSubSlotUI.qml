import QtQuick
import Orvanta

Column {
    id: part
    property real size: 124
    ContentSlotUI { objectName: "_reward"; width: part.size; height: part.size; anchors.horizontalCenter: parent.horizontalCenter }
    Label {
        objectName: "_itemNameText"
        width: part.size + 50
        height: 44
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 18
        color: Look.textOnColor
        style: Text.Outline
        styleColor: Look.ink
        font { pixelSize: Look.small; weight: Look.heavy }
    }
}
