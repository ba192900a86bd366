import QtQuick
import Orvanta

MissionCard {
    id: mission
    property bool ofPass: false  // whether the mission is only for players who have bought the pass
    color: ofPass ? "#d6e6ff" : Look.field

    MissionReward { iconName: "_imgPassPoints"; textName: "_txtPassPoints"; color: mission.claimable ? Look.textOnColor : Look.text }
    ButtonArea {
        id: locked
        objectName: "_layerLocked"
        parent: mission
        visible: false
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: Look.radius; color: Qt.alpha("#3b2a9c", 0.45) }
        Block {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 14 }
            width: parent.width - 28
            height: 68
            color: "#2680ee"
            pressed: locked.pressed
            radius: 20
            Row {
                anchors { centerIn: parent; verticalCenterOffset: -4 }
                spacing: 8
                Picture { width: 40; height: 40; source: Qt.resolvedUrl("../stages/icons/lock.svg") }
                Label { height: 40; text: Words.battle_pass_ui_require_vip_tier; color: Look.textOnColor; font { pixelSize: 28; weight: Look.heavy } }
            }
        }
    }
}
