import QtQuick
import Orvanta

// A card with a picture of the stage's map.
Item {
    id: slot
    // Set by the C++ class.
    property bool upper: true           // whether the card is in the upper row
    property bool cleared: false
    property bool locked: false
    property bool next: false           // whether this is the next stage to clear
    property bool focused: false
    property bool unlocksThemes: false  // whether clearing the stage will unlock other themes
    property bool last: false
    property int difficulty: 0
    property int coins: 0
    property int allCoins: 3
    implicitWidth: 310
    implicitHeight: 620

    Repeater {  // the dotted line to the next stage
        model: slot.last ? [] : [Qt.point(306, 130), Qt.point(360, 152), Qt.point(400, 196), Qt.point(420, 250)]
        Rectangle {
            required property point modelData
            x: modelData.x
            y: slot.upper ? 20 + modelData.y : slot.height - 20 - modelData.y - height
            width: 20
            height: 20
            radius: 10
            color: Look.textOnColor
            opacity: slot.cleared ? 1 : 0.4
        }
    }
    Item {
        id: node
        x: 20
        y: slot.upper ? 20 : 320
        width: 270
        height: 270

        Rectangle {  // the next stage to clear glows
            anchors { fill: parent; margins: -16 }
            radius: 48
            visible: slot.next
            color: Look.gold
            SequentialAnimation on scale {
                running: slot.next
                loops: Animation.Infinite
                NumberAnimation { from: 0.94; to: 1.02; duration: 700; easing.type: Easing.InOutSine }
                NumberAnimation { from: 1.02; to: 0.94; duration: 700; easing.type: Easing.InOutSine }
            }
        }
        ButtonArea {
            id: button
            objectName: "_btnFocus"
            anchors.fill: parent
            preferred: slot.next
            scale: slot.focused ? 1.08 : 1
            Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }
            Block {
                id: face
                anchors.fill: parent
                radius: 32
                depth: 14
                pressed: button.pressed
                color: slot.locked ? "#6f6989" : slot.next ? Look.primary : Look.panel
                MapThumbnailUI {
                    objectName: "_thumbnail"
                    x: 12
                    y: 12
                    width: parent.width - 24
                    height: 150
                    around: face.color
                    // Fades the picture. If the picture itself were translucent, the items inside it would
                    // show through.
                    Rectangle {
                        anchors.fill: parent
                        visible: slot.locked
                        opacity: 0.5
                        color: face.color
                    }
                }
                Label {
                    objectName: "_txtStageName"
                    x: 24
                    y: 166
                    height: 84
                    color: slot.next || slot.locked ? Look.textOnColor : Look.text
                    font { pixelSize: 60; weight: Look.heavy }
                }
                Row {
                    anchors { right: parent.right; rightMargin: 18 }
                    y: 186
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
            }
        }
        DifficultyMark {
            visible: difficulty > 0 && !slot.locked
            x: 22
            y: 122
            difficulty: slot.difficulty
            text: ["", Words.difficulty_easy, Words.difficulty_normal, Words.difficulty_hard][difficulty]
        }
        Picture {
            visible: slot.locked
            anchors { right: parent.right; rightMargin: 16 }
            y: 172
            width: 72
            height: 72
            source: Qt.resolvedUrl("icons/lock.svg")
        }
        Mark {
            visible: slot.unlocksThemes
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: -18 }
            color: Look.zuziru
            textColor: Look.textOnColor
            text: Words.stage_opens_more
        }
    }
}
