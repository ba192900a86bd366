import QtQuick
import Orvanta

Item {
    id: slot
    property int difficulty: 0
    implicitHeight: 388

    ButtonArea {
        id: button
        objectName: "_btnSlot"
        anchors.fill: parent
        Block {
            anchors.fill: parent
            color: button.hovered ? "#fff6e4" : Look.panel
            radius: 32
            pressed: button.pressed

            MapThumbnailUI { objectName: "_imgThumbnail"; x: 14; y: 14; width: parent.width - 28; height: 246; around: button.hovered ? "#fff6e4" : Look.panel }
            Picture { objectName: "_imgModeIcon"; x: 26; y: 26; width: 76; height: 76 }
            DifficultyMark { objectName: "_txtDifficulty"; anchors { left: parent.left; leftMargin: 28; top: parent.top; topMargin: 206 } difficulty: slot.difficulty }
            Label {
                objectName: "_txtMapName"
                x: 26
                y: 268
                width: parent.width - 160
                height: 52
                elide: Text.ElideRight
                font { pixelSize: 36; weight: Look.heavy }
            }
            Row {
                x: 26
                y: 320
                height: 44
                spacing: 20
                Row {
                    objectName: "_layerMapStats"
                    spacing: 20
                    MapCount { objectName: "_txtLikesCount"; icon: Qt.resolvedUrl("icons/like.svg") }
                    MapCount { objectName: "_txtPlayedCount"; icon: Qt.resolvedUrl("icons/runs.svg") }
                }
                Label { objectName: "_txtMapCreator"; height: 44; width: 190; elide: Text.ElideRight; color: Look.textFaint; font.pixelSize: 26 }
            }
            RoundButton {
                objectName: "_btnPlay"
                anchors { right: parent.right; rightMargin: 22; bottom: parent.bottom; bottomMargin: 14 }
                width: 108
                height: 108
                color: Look.primary
                icon: Qt.resolvedUrl("icons/play.svg")
            }
            HeartButton { objectName: "_btnFavorite"; anchors { right: parent.right; top: parent.top; margins: 22 } }
        }
    }
}
