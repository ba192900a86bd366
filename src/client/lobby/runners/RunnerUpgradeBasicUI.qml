import QtQuick
import Orvanta

Column {
    id: block
    width: 430
    spacing: 14

    component Fact: Row {
        id: fact
        property alias iconName: icon.objectName
        property string name
        property alias valueName: value.objectName
        spacing: 8
        Picture { id: icon; width: 44; height: 44 }
        Label { height: 44; text: fact.name; color: Look.textFaint; font.pixelSize: 24 }
        Label { id: value; height: 44; font { pixelSize: 34; weight: Look.heavy } }
    }
    Item {
        width: parent.width
        height: rank.height
        Label { id: rank; objectName: "_rankText"; font { pixelSize: 44; weight: Look.heavy } }
        RunnerStarsIndicatorUI { objectName: "_stars"; anchors { right: parent.right; verticalCenter: parent.verticalCenter } }
    }
    ProgressBar {
        id: bar
        objectName: "_runnerCardProgressBar"
        width: parent.width
        height: 48
        color: share >= 1 ? Look.good : Look.gold
        Row {
            anchors.centerIn: parent
            spacing: 8
            Picture { width: 40; height: 40; source: Qt.resolvedUrl("../../hud/icons/super_coin.svg") }
            Label { objectName: "_runnerCardCountText"; height: 40; font { pixelSize: 30; weight: Look.heavy } }
        }
    }
    Row {
        spacing: 22
        Fact { iconName: "_hpIcon"; name: Words.skill_stat_runner_max_hp; valueName: "_hpText" }
        Fact { iconName: "_speedIcon"; name: Words.skill_stat_runner_ground_max_speed; valueName: "_speedText" }
    }
}
