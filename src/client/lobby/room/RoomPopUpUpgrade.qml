import QtQuick
import Orvanta

ClosablePopup {
    title: Words.room_upgrade

    component RoomCard: Column {
        id: card
        property alias pictureName: picture.objectName
        property alias countName: count.objectName
        spacing: 14
        Rectangle {
            width: 560
            height: 340
            radius: Look.radius
            color: Look.field
            Picture { id: picture; anchors { fill: parent; margins: 10 } }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 12
            Label { height: 60; text: Words.room_places; color: Look.textFaint }
            Label { id: count; height: 60; font { pixelSize: 48; weight: Look.heavy } }
        }
    }
    Row {
        spacing: Look.gap
        RoomCard { pictureName: "_imageThumbnailBefore"; countName: "_textRunnerSlotBefore" }
        Label { height: 340; text: "→"; color: Look.primary; font { pixelSize: 80; weight: Look.heavy } }
        RoomCard { pictureName: "_imageThumbnailAfter"; countName: "_textRunnerSlotAfter" }
    }
    ButtonArea {
        id: upgrade
        objectName: "_btnUpgrade"
        preferred: true
        anchors.horizontalCenter: parent.horizontalCenter
        width: 460
        height: 130
        opacity: interactable ? 1 : 0.5
        Block {
            anchors.fill: parent
            color: Look.good
            pressed: upgrade.pressed
            Column {
                anchors.centerIn: parent
                Label {
                    anchors.horizontalCenter: parent.horizontalCenter
                    text: Words.room_upgrade_now
                    color: Look.textOnColor
                    font { pixelSize: 40; weight: Look.heavy }
                }
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: 8
                    Picture { objectName: "_imageCost"; width: 42; height: 42 }
                    Label { objectName: "_textUpgradeCost"; height: 42; color: Look.textOnColor; font { pixelSize: 34; weight: Look.heavy } }
                }
            }
        }
    }
}
