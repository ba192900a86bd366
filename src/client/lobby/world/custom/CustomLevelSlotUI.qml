import QtQuick
import Orvanta

MapCard {
    implicitHeight: 428
    Item {
        objectName: "_layerMine"
        anchors.fill: parent
        PublishMark { objectName: "_txtPublishStatus"; anchors { right: parent.right; top: parent.top; margins: 28 } }
        Row {
            x: 26
            y: 318
            spacing: 14
            PushButton { objectName: "_btnEdit"; text: Words.map_edit; implicitWidth: 170; implicitHeight: 84 }
            PushButton { objectName: "_btnDelete"; text: Words.map_delete; color: Look.bad; implicitWidth: 170; implicitHeight: 84 }
        }
    }
}
