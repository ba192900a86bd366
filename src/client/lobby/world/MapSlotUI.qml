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

            MapThumbnailUI { objectName: "_imgThumbnail"; x: 14; y: 14; width: parent.width - 28; height: 214; around: button.hovered ? "#fff6e4" : Look.panel }
            Picture { objectName: "_imgModeIcon"; x: 26; y: 26; width: 76; height: 76 }
            DifficultyMark { objectName: "_txtDifficulty"; anchors { left: parent.left; leftMargin: 28; top: parent.top; topMargin: 174 } difficulty: slot.difficulty }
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
            Row {
                objectName: "_layerMapStats"
                x: 26
                y: 322
                spacing: 16
                MapCount { objectName: "_txtLikesCount"; icon: Qt.resolvedUrl("icons/like.svg") }
                MapCount { objectName: "_txtPlayedCount"; icon: Qt.resolvedUrl("icons/runs.svg") }
                MapCount { objectName: "_txtFinishedCount"; icon: Qt.resolvedUrl("icons/goal.svg") }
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
