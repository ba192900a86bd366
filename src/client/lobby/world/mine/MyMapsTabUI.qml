import QtQuick
import Orvanta

MapList {
    nothing: Words.world_nothing_mine
    MyMapListProviderUI { objectName: "_mapProviderUI"; anchors.fill: parent; Game.components: [{ type: "MyMapListProviderUI" }] }
    PushButton {
        objectName: "_btnCreateMap"
        anchors { left: parent.left; bottom: parent.bottom; margins: Look.margin }
        width: 330
        height: 120
        text: Words.world_create
        color: Look.primary
    }
}
