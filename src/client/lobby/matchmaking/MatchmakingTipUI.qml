import QtQuick
import Orvanta

Panel {
    height: 210
    Label {
        objectName: "_tipText"
        anchors { fill: parent; leftMargin: Look.margin; rightMargin: Look.margin }
        verticalAlignment: Text.AlignVCenter
        wrapMode: Text.Wrap
        lineHeight: 1.2
    }
}
