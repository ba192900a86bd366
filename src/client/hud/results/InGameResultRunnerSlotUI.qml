import QtQuick
import Orvanta

Item {
    id: plate
    width: 330
    height: 64

    Rectangle {
        anchors.fill: parent
        radius: height / 2
        color: own?.visible ? Look.primary : Look.panel
    }
    Item { id: own; objectName: "_own"; visible: false }
    Label {
        objectName: "_nickName"
        anchors { fill: parent; leftMargin: Look.gap; rightMargin: Look.gap }
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 18
        font.weight: Look.heavy
        color: own?.visible ? Look.textOnColor : Look.text
    }
}
