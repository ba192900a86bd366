import QtQuick
import Orvanta

Item {
    id: plate
    readonly property color textColor: own?.visible ? Look.textOnColor : Look.text
    width: 330
    height: 100

    Rectangle {
        anchors.fill: parent
        radius: 32
        color: own?.visible ? Look.primary : Look.panel
    }
    Item { id: own; objectName: "_own"; visible: false }
    Label {
        objectName: "_nickName"
        x: Look.gap
        y: 4
        width: parent.width - 2 * Look.gap
        height: 52
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 18
        font.weight: Look.heavy
        color: plate.textColor
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 54
        spacing: 10
        Label { objectName: "_runnerLevel"; height: 38; color: plate.textColor; font.pixelSize: Look.small }
        Picture { objectName: "_mmrTierIcon"; width: 38; height: 38 }
        Label { objectName: "_mmr"; height: 38; color: plate.textColor; font.pixelSize: Look.small }
    }
}
