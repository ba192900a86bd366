import QtQuick
import Orvanta

MapList {
    MapListProviderUI { objectName: "_mapProviderUI"; anchors.fill: parent }
    PushButton {
        objectName: "_btnPlayRandomMap"
        anchors { left: parent.left; bottom: parent.bottom; margins: Look.margin }
        width: 330
        height: 120
        text: Words.world_random
        color: Look.primary
    }
}
