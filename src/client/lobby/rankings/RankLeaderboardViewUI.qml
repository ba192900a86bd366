import QtQuick
import Orvanta

Item {
    id: card
    property bool known: false  // whether the player's data has arrived; set by the C++ class
    width: 556
    height: 740
    opacity: known ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Look.screen } }

    component Count: Column {
        property string title
        property alias text: number.text
        width: 220
        Label { id: number; width: parent.width; horizontalAlignment: Text.AlignHCenter; font { pixelSize: 48; weight: Look.heavy } }
        Label { text: parent.title; width: parent.width; horizontalAlignment: Text.AlignHCenter; color: Look.textFaint; font.pixelSize: Look.small }
    }

    Column {
        width: parent.width
        spacing: Look.gap
        Label {
            objectName: "_nickName"
            width: parent.width
            height: 80
            elide: Text.ElideRight
            font { pixelSize: 44; weight: Look.heavy }
        }
        Row {
            spacing: 20
            Item {
                width: 280
                height: 440
                Picture { objectName: "_runnerImage"; anchors.fill: parent; fillMode: Image.PreserveAspectCrop }
                Rectangle { anchors.fill: parent; visible: turns.on; radius: Look.radius; color: Look.field }
                SkinPreviewRotator { objectName: "_runnerModel"; anchors.fill: parent; visible: false; model.heightInCells: 3.2 }
                ToggleArea {  // switches to the 3D model, which can be turned
                    id: turns
                    objectName: "_toggleShowModel"
                    readonly property real corner: height / 2
                    anchors { right: parent.right; top: parent.top; margins: 10 }
                    width: 80
                    height: 80
                    Block {
                        anchors.fill: parent
                        radius: height / 2
                        color: turns.on ? Look.good : Look.secondary
                        pressed: turns.pressed
                        Picture { anchors.centerIn: parent; width: 44; height: 44; source: Qt.resolvedUrl("turn.svg") }
                    }
                }
            }
            Column {
                anchors.verticalCenter: parent.verticalCenter
                spacing: Look.gap
                Count { objectName: "_mmr"; title: Words.leaderboard_most_trophies }
                Count { objectName: "_winCount"; title: Words.leaderboard_wins }
                Count { objectName: "_matchCount"; title: Words.leaderboard_races }
                Count { objectName: "_mostPlayed"; title: Words.leaderboard_favourite }
            }
        }
        Row {
            spacing: 20
            Repeater {
                model: 6
                RankLeaderboardDeckSlotUI { objectName: "_deckSlots" }
            }
        }
    }
}
