import QtQuick
import Orvanta

Panel {
    implicitWidth: 600
    implicitHeight: 130
    Picture { objectName: "_icon"; x: 20; anchors.verticalCenter: parent.verticalCenter; width: 100; height: 100 }
    Label { objectName: "_name"; x: 150; anchors.verticalCenter: parent.verticalCenter; font.weight: Look.heavy }
    Label { objectName: "_cost"; anchors { right: parent.right; rightMargin: 30; verticalCenter: parent.verticalCenter } color: Look.textFaint }
}
