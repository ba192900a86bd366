import QtQuick
import Orvanta

Row {
    spacing: 14
    Label { height: 80; text: Words.world_reward; color: Look.textFaint }
    Picture { objectName: "_rewardIcon"; width: 80; height: 80 }
    Label { objectName: "_rewardAmountText"; height: 80; font { pixelSize: 44; weight: Look.heavy } }
    Picture { objectName: "_dailyPuzzleCheck"; visible: false; width: 64; height: 64; y: 8; source: Qt.resolvedUrl("../tasks/done.svg") }
}
