import QtQuick
import Orvanta

// A card with a picture of the participant's runner.
Item {
    width: 384
    height: 640

    Rectangle { y: Look.depth; width: parent.width; height: parent.height; radius: Look.radius; color: Look.shadow }
    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.panel }
    Rectangle { objectName: "_localPlayerFrame"; anchors.fill: parent; radius: Look.radius; color: Look.gold }
    Picture {
        objectName: "_imageCharacter"
        x: 12
        y: 12
        width: parent.width - 24
        height: 400
        fillMode: Image.PreserveAspectCrop
    }
    Rectangle {
        x: 24
        y: 24
        width: 76
        height: 76
        radius: 38
        color: Look.primary
        Label { objectName: "_textHeroLevel"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
    }
    Rectangle {
        anchors { right: parent.right; rightMargin: 24 }
        y: 24
        width: 96
        height: 60
        radius: 30
        color: Look.text
        Label { objectName: "_textMasteryLevel"; anchors.centerIn: parent; color: Look.gold; font.weight: Look.heavy }
    }
    Column {
        y: 420
        width: parent.width
        Label {
            objectName: "_textPlayerName"
            width: parent.width - 2 * Look.gap
            anchors.horizontalCenter: parent.horizontalCenter
            horizontalAlignment: Text.AlignHCenter
            elide: Text.ElideRight
            font { pixelSize: 40; weight: Look.heavy }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: 8
            Picture { objectName: "_mmrTierIcon"; width: 52; height: 52 }
            Label { objectName: "_textMMR"; height: 52; color: Look.textFaint }
        }
    }
    Row {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 18 }
        spacing: 4
        Repeater {
            model: 6
            LoadingPowerUpSlotUI { objectName: "_deckSlotUIs" }
        }
    }
}
