import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Row {
        objectName: "_slots"
        anchors { top: parent.top; topMargin: Look.gap; horizontalCenter: parent.horizontalCenter }
        spacing: Look.gap
    }
}
