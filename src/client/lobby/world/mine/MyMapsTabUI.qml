import QtQuick
import Orvanta

MapList {
    nothing: create.visible ? Words.world_nothing_mine : Words.world_nothing_in_party
    MyMapListProviderUI { objectName: "_mapProviderUI"; anchors.fill: parent; Game.components: [{ type: "MyMapListProviderUI" }] }
    PushButton {
        id: create
        objectName: "_btnCreateMap"
        anchors { left: parent.left; bottom: parent.bottom; margins: Look.margin }
        width: 330
        height: 120
        text: Words.world_create
        color: Look.primary
    }
}
