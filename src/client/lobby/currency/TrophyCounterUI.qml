import QtQuick
import Orvanta

// The number of trophies, beside the icon of the player's tier.
Item {
    id: trophies
    property real amount: -1  // set by TrophyCounterUI; negative until then
    property real shownAmount: amount

    Behavior on shownAmount {
        enabled: trophies.shownAmount >= 0
        NumberAnimation { duration: 900; easing.type: Easing.OutCubic }
    }

    Label {
        anchors.centerIn: parent
        text: Math.round(trophies.shownAmount).toLocaleString(Qt.locale("en"), "f", 0)
        visible: trophies.shownAmount >= 0
        color: trophies.shownAmount < trophies.amount ? Look.gold : Look.textOnColor
        scale: trophies.shownAmount < trophies.amount ? 1.25 : 1
        font { pixelSize: 38; weight: Look.heavy }
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }
    }
    CurrencyAcquireEffectUI {
        objectName: "_acquireEffectUI"
        x: -50
        y: trophies.height / 2
        source: Qt.resolvedUrl("../icons/trophy.svg")
    }
}
