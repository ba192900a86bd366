import QtQuick
import Orvanta

Item {
    id: page
    anchors.fill: parent

    BattlePassAdvertiseReward { id: prize; objectName: "_advertiseReward"; x: Look.margin; y: 150 }
    Column {
        id: tiers
        anchors { left: prize.right; leftMargin: Look.gap }
        y: 246
        spacing: 10
        BattlePassTierUI { objectName: "_tiers"; tier: "Normal"; title: Words.pass_free; color: Look.good }
        BattlePassTierUI { objectName: "_tiers"; tier: "VIP"; title: "VIP"; color: "#2f8fff" }
        BattlePassTierUI { objectName: "_tiers"; tier: "VVIP"; title: "VVIP"; color: "#8b4dff" }
    }
    Item {  // clips the list, but not the glow around the first reward
        anchors { left: tiers.right; right: parent.right }
        y: 150
        height: 792 + list.roomBeside
        clip: true
        ScrollArea {
            id: list
            objectName: "_scroll"
            property real contentSpace: 12
            property real roomBeside: 16
            anchors { fill: parent; leftMargin: 12 }
            horizontal: true
            vertical: false
            clip: false
        }
    }
    Column {
        x: Look.margin
        y: 860
        Label { text: Words.battle_pass_ui_season_remaining_time_header; color: Look.textOnColor; font.pixelSize: Look.small }
        Label { objectName: "_txtRemainingSeasonTime"; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
    }
    PushButton {
        objectName: "_btnClaimAll"
        // below the scroll bar
        anchors { right: parent.right; rightMargin: Look.margin; bottom: parent.bottom; bottomMargin: 24 }
        text: Words.pass_claim_all
        color: Look.primary
    }
    BattlePassExtraTrackTip { objectName: "_tip" }
}
