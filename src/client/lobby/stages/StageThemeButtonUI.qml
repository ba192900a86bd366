import QtQuick
import Orvanta

Item {
    id: card
    property int theme: 0
    readonly property bool locked: lock.visible
    width: 410
    height: 740
    StageThemeLook { id: look }

    ButtonArea {
        id: button
        objectName: "_button"
        anchors.fill: parent
        preferred: card.theme === 0
        scale: hovered && !pressed ? 1.03 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            color: card.locked ? Qt.tint(look.colors[card.theme], "#a0716a8c") : look.colors[card.theme]
            pressed: button.pressed
            radius: 40
            depth: 16
            Picture {
                id: emblem
                anchors.horizontalCenter: parent.horizontalCenter
                y: 70
                width: 310
                height: 310
                source: look.icons[card.theme]
                opacity: card.locked ? 0.45 : 1
            }
            Label {
                objectName: "_txtName"
                anchors { top: emblem.bottom; topMargin: 20; horizontalCenter: parent.horizontalCenter }
                color: Look.textOnColor
                font { pixelSize: Look.title; weight: Look.heavy }
            }
            Row {
                objectName: "_layerCoins"
                anchors { bottom: parent.bottom; bottomMargin: 56; horizontalCenter: parent.horizontalCenter }
                spacing: 14
                Picture { width: 72; height: 72; source: Qt.resolvedUrl("../../hud/icons/super_coin.svg") }
                Label {
                    objectName: "_txtCoinCount"
                    height: 72
                    color: Look.textOnColor
                    font { pixelSize: Look.title; weight: Look.heavy }
                }
            }
            Label {
                objectName: "_txtLocked"
                anchors { bottom: parent.bottom; bottomMargin: 40; horizontalCenter: parent.horizontalCenter }
                visible: card.locked
                width: parent.width - 60
                height: 100
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                color: Look.textOnColor
                font { pixelSize: 30; weight: Look.heavy }
            }
        }
    }
    Item {
        id: lock
        objectName: "_layerLocked"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 140
        width: 170
        height: 170
        Picture { anchors.fill: parent; source: Qt.resolvedUrl("icons/lock.svg") }
    }
    Picture {  // a lock that falls off when the theme is unlocked
        id: fallen
        anchors.horizontalCenter: parent.horizontalCenter
        width: 170
        height: 170
        opacity: 0
        source: Qt.resolvedUrl("icons/lock.svg")
    }
    SequentialAnimation {
        objectName: "Unlock"
        ScriptAction { script: { fallen.opacity = card.locked || card.theme === 0 ? 0 : 1; fallen.y = 140; fallen.rotation = 0 } }
        PauseAnimation { duration: 400 }
        SequentialAnimation {
            loops: 3
            NumberAnimation { target: fallen; property: "rotation"; to: 14; duration: 60 }
            NumberAnimation { target: fallen; property: "rotation"; to: -14; duration: 60 }
        }
        ParallelAnimation {
            NumberAnimation { target: fallen; property: "y"; to: 860; duration: 500; easing.type: Easing.InBack }
            NumberAnimation { target: fallen; property: "rotation"; to: 70; duration: 500 }
            NumberAnimation { target: fallen; property: "opacity"; to: 0; duration: 500; easing.type: Easing.InQuint }
            SequentialAnimation {
                NumberAnimation { target: emblem; property: "scale"; to: 1.25; duration: 180; easing.type: Easing.OutCubic }
                NumberAnimation { target: emblem; property: "scale"; to: 1; duration: 320; easing.type: Easing.OutBack }
            }
        }
    }
}
