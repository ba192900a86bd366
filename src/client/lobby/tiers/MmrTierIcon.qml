import QtQuick
import Orvanta

Item {
    id: badge
    implicitWidth: 72
    implicitHeight: 72
    Picture { objectName: "_tierIcon"; anchors.fill: parent }
    Picture {
        objectName: "_tierSubIcon"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: -badge.height * 0.14 }
        width: badge.width * 0.56
        height: badge.height * 0.56
    }
}
