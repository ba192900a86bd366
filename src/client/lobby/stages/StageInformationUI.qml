import QtQuick
import Orvanta

Panel {
    id: panel
    property bool open: false
    property int difficulty: 0
    property int coins: 0
    property int allCoins: 0
    width: 1500
    height: 260
    enabled: open
    transform: Translate {
        y: panel.open ? 0 : 400
        Behavior on y { NumberAnimation { duration: 280; easing.type: Easing.OutBack } }
    }

    component Fact: Column {
        property alias title: title.text
        property alias textName: text.objectName
        property alias unit: unit.text
        Label { id: title; color: Look.textFaint; font.pixelSize: Look.small }
        Row {
            Label { id: text; font { pixelSize: 44; weight: Look.heavy } }
            Label { id: unit; font { pixelSize: 44; weight: Look.heavy } }
        }
    }

    Column {
        anchors { left: parent.left; leftMargin: Look.margin; verticalCenter: parent.verticalCenter }
        spacing: 20
        Row {
            spacing: Look.gap
            Label { objectName: "_txtStageName"; color: Look.primary; font { pixelSize: 60; weight: Look.heavy } }
            Label { objectName: "_txtStageDesc"; height: 72; font { pixelSize: Look.title; weight: Look.heavy } }
            Rectangle {
                objectName: "_layerMapType"
                anchors.verticalCenter: parent.verticalCenter
                width: type.width + 36
                height: 52
                radius: 26
                color: Look.field
                Label { id: type; objectName: "_txtMapType"; anchors.centerIn: parent; font { pixelSize: Look.small; weight: Look.heavy } }
            }
        }
        Row {
            spacing: 64
            Fact { title: Words.stage_best_time; textName: "_txtMapBestTime" }
            Fact { title: Words.stage_time_limit; textName: "_txtMapTimeLimit"; unit: Words.unit_seconds }
            Column {
                visible: panel.difficulty > 0
                spacing: 10
                Label { text: Words.stage_difficulty; color: Look.textFaint; font.pixelSize: Look.small }
                Row {
                    spacing: 8
                    Repeater {
                        model: 3
                        Rectangle {
                            width: 40
                            height: 32
                            radius: 10
                            color: index < panel.difficulty ? [Look.good, Look.primary, Look.bad][panel.difficulty - 1] : Look.field
                        }
                    }
                }
            }
            Row {
                anchors.verticalCenter: parent.verticalCenter
                Repeater {
                    model: panel.allCoins
                    Picture {
                        width: 70
                        height: 70
                        opacity: index < panel.coins ? 1 : 0.25
                        source: Qt.resolvedUrl("../../hud/icons/super_coin.svg")
                    }
                }
            }
        }
    }
    BigButton {
        objectName: "_btnPlay"
        anchors { right: parent.right; rightMargin: Look.margin; verticalCenter: parent.verticalCenter }
        implicitWidth: 380
        text: Words.lobbyui_play_button
    }
    Label {
        objectName: "_txtLocked"
        anchors { right: parent.right; rightMargin: 2 * Look.margin; verticalCenter: parent.verticalCenter }
        color: Look.textFaint
        font.weight: Look.heavy
    }
}
