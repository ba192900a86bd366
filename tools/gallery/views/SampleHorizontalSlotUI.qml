import QtQuick
import Orvanta

Panel {
    implicitWidth: 240
    implicitHeight: 320
    Column {
        anchors.centerIn: parent
        Picture { objectName: "_icon"; anchors.horizontalCenter: parent.horizontalCenter; width: 160; height: 160 }
        Label { objectName: "_name"; anchors.horizontalCenter: parent.horizontalCenter; font.weight: Look.heavy }
        Label { objectName: "_cost"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textFaint }
    }
}
