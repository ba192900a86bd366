import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property int coins: 0
    property int allCoins: 0
    takesKeys: true
    keysPause: Look.readingTime

    // Animates the coins when all of them are found.
    property real joy: 0
    NumberAnimation { objectName: "Perfect"; target: screen; property: "joy"; from: 0; to: 1; duration: 1200 }

    BigLabel {
        objectName: "_txtTitle"
        anchors { left: parent.left; top: parent.top; leftMargin: 2 * Look.margin; topMargin: Look.margin }
        size: 130
        color: Look.gold
        scale: screen.shown ? 1 : 2
        transformOrigin: Item.Left
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
    }
    ResultPanel {
        open: screen.shown
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 18
            Label { objectName: "_txtStageName"; color: Look.primary; font { pixelSize: Look.title; weight: Look.heavy } }
            Label { objectName: "_txtStageDesc"; font { pixelSize: Look.title; weight: Look.heavy } }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 10
            Repeater {
                model: screen.allCoins
                Item {
                    required property int index
                    width: 150
                    height: 150
                    // The place of a coin that wasn't found.
                    Picture { anchors.fill: parent; source: Qt.resolvedUrl("../icons/super_coin.svg"); opacity: 0.2 }
                    Picture {
                        id: coin
                        anchors.fill: parent
                        source: Qt.resolvedUrl("../icons/super_coin.svg")
                        readonly property real turn: Math.max(0, Math.min(1, 2 * screen.joy - 0.25 * parent.index))
                        transform: Translate { y: -50 * Math.sin(Math.PI * coin.turn) }
                        rotation: 360 * turn
                        scale: parent.index < screen.coins ? 1 : 0
                        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
                    }
                }
            }
        }
        Label {
            objectName: "_txtClearTime"
            anchors.horizontalCenter: parent.horizontalCenter
            height: 100
            font { pixelSize: 110; weight: Look.heavy }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            height: 60
            spacing: Look.gap
            Rectangle {
                objectName: "_layerBest"
                width: best.width + 40
                height: 60
                radius: 30
                color: Look.good
                Label { id: best; anchors.centerIn: parent; text: Words.stage_new_best; color: Look.textOnColor; font.weight: Look.heavy }
            }
            Label { objectName: "_txtPlace"; height: 60; font.weight: Look.heavy }
        }
        BigButton { objectName: "_btnNext"; width: 620 }
        Row {
            spacing: Look.gap
            PushButton { objectName: "_btnRetry"; text: Words.stage_again; width: 298 }
            PushButton { objectName: "_btnReturnToLobby"; text: Words.stage_leave; width: 298 }
        }
    }
}
