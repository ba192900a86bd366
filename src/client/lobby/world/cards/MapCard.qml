import QtQuick
import Orvanta

Item {
    id: card
    property int difficulty: 0  // set by the C++ class
    default property alias content: more.data
    implicitHeight: 388

    ButtonArea {
        id: button
        objectName: "_btnSlot"
        anchors.fill: parent
        preferred: true
        Block {
            anchors.fill: parent
            color: button.hovered ? "#fff6e4" : Look.panel
            radius: 32
            pressed: button.pressed

            MapThumbnailUI { objectName: "_imgThumbnail"; x: 14; y: 14; width: parent.width - 28; height: 214; around: button.hovered ? "#fff6e4" : Look.panel }
            Picture { objectName: "_imgModeIcon"; x: 26; y: 26; width: 76; height: 76 }
            DifficultyMark { objectName: "_txtDifficulty"; anchors { left: parent.left; leftMargin: 28; top: parent.top; topMargin: 174 } difficulty: card.difficulty }
            Label {
                objectName: "_txtMapName"
                x: 26
                y: 232
                width: parent.width - 160
                height: 50
                elide: Text.ElideRight
                font { pixelSize: 36; weight: Look.heavy }
            }
            Label { objectName: "_txtMapCreator"; x: 26; y: 280; width: parent.width - 160; height: 36; elide: Text.ElideRight; color: Look.textFaint; font.pixelSize: 26 }
            Item { id: more; anchors.fill: parent }
        }
    }
}
