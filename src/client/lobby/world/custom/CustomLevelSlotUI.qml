import QtQuick
import Orvanta

MapCard {
    implicitHeight: 408
    Item {
        objectName: "_layerMine"
        anchors.fill: parent
        PublishMark { objectName: "_txtPublishStatus"; anchors { right: parent.right; top: parent.top; margins: 28 } }
        Row {
            x: 26
            y: 322
            spacing: 14
            PushButton { objectName: "_btnEdit"; text: Words.map_edit; implicitWidth: 170; implicitHeight: 56 }
            PushButton { objectName: "_btnDelete"; text: Words.map_delete; color: Look.bad; implicitWidth: 170; implicitHeight: 56 }
        }
    }
}
