import QtQuick
import Orvanta

LevelRewardFrame {
    id: screen
    property real stadium: 1
    title: Words.account_levels_title
    color: Look.stadiums[(stadium - 1) % Look.stadiums.length]

    Row {  // the stadium's banner, repeated over the whole width
        y: 268 - height + 12
        opacity: 0.16
        Picture { id: banner; objectName: "_imgBanner"; width: 800; height: width * 190 / 960 }
        Repeater {
            model: Math.max(Math.ceil(screen.width / banner.width) - 1, 0)
            Picture { width: banner.width; height: banner.height; source: banner.source }
        }
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 160
        spacing: Look.gap
        RoundButton { objectName: "_btnPrevStadium"; icon: Qt.resolvedUrl("../tiers/previous.svg") }
        ButtonArea {  // opens the stadium's page
            objectName: "_btnStadium"
            width: 120 + names.width
            height: 96
            scale: pressed ? 0.96 : 1
            Picture { objectName: "_imgStadium"; width: 96; height: 96 }
            Column {
                id: names
                x: 120
                width: 340
                Label { objectName: "_txtStadiumHeader"; color: Look.textOnColor; height: 40; font { pixelSize: Look.small; weight: Look.heavy } }
                Label { objectName: "_txtStadiumName"; color: Look.textOnColor; height: 52; font { pixelSize: 42; weight: Look.heavy } }
            }
        }
        RoundButton { objectName: "_btnNextStadium"; icon: Qt.resolvedUrl("../tiers/next.svg") }
    }
}
