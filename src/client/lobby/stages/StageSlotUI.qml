import QtQuick
import Orvanta

Item {
    id: slot
    property bool upper: true
    property bool cleared: false
    property bool locked: false
    property bool next: false
    property bool focused: false
    property bool opensMore: false
    property bool last: false
    property int difficulty: 0
    property int coins: 0
    property int allCoins: 3
    implicitWidth: 230
    implicitHeight: 480

    Row {  // the way to the next one
        visible: !slot.last
        x: slot.width / 2 + 96
        y: 200
        rotation: slot.upper ? 38 : -38
        spacing: 16
        Repeater {
            model: 3
            Rectangle { width: 18; height: 18; radius: 9; color: Look.textOnColor; opacity: slot.cleared ? 1 : 0.35 }
        }
    }
    Item {
        id: node
        anchors.horizontalCenter: parent.horizontalCenter
        y: slot.upper ? 20 : 220
        width: 180
        height: 180

        Rectangle {  // what is new glows
            anchors { fill: parent; margins: -22 }
            radius: width / 2
            visible: slot.next
            color: Look.gold
            SequentialAnimation on scale {
                running: slot.next
                loops: Animation.Infinite
                NumberAnimation { from: 0.88; to: 1.04; duration: 700; easing.type: Easing.InOutSine }
                NumberAnimation { from: 1.04; to: 0.88; duration: 700; easing.type: Easing.InOutSine }
            }
        }
        ButtonArea {
            id: button
            objectName: "_btnFocus"
            readonly property real corner: height / 2
            anchors.fill: parent
            preferred: slot.next
            scale: slot.focused ? 1.14 : 1
            Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }
            Block {
                anchors.fill: parent
                radius: width / 2
                depth: 14
                pressed: button.pressed
                color: slot.locked ? "#8d87a6" : slot.next ? Look.primary : Look.panel
                Label {
                    objectName: "_txtStageName"
                    anchors.centerIn: parent
                    anchors.verticalCenterOffset: slot.locked ? 0 : -18
                    opacity: slot.locked ? 0.5 : 1
                    color: slot.next || slot.locked ? Look.textOnColor : Look.text
                    font { pixelSize: 66; weight: Look.heavy }
                }
            }
        }
        DifficultyMark {
            visible: difficulty > 0 && !slot.locked
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: -14 }
            difficulty: slot.difficulty
            text: ["", Words.difficulty_easy, Words.difficulty_normal, Words.difficulty_hard][difficulty]
        }
        Picture {
            visible: slot.locked
            x: 118
            y: 108
            width: 66
            height: 66
            source: Qt.resolvedUrl("icons/lock.svg")
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 112
            visible: !slot.locked && slot.allCoins > 0
            Repeater {
                model: slot.allCoins
                Picture {
                    required property int index
                    width: 44
                    height: 44
                    opacity: index < slot.coins ? 1 : 0.28
                    source: Qt.resolvedUrl("../../hud/icons/super_coin.svg")
                }
            }
        }
        Rectangle {
            visible: slot.opensMore
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.bottom; topMargin: 10 }
            width: opens.width + 36
            height: 50
            radius: 25
            color: Look.zuziru
            Label { id: opens; anchors.centerIn: parent; text: Words.stage_opens_more; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
        }
    }
}
