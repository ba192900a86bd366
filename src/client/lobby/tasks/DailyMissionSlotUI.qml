import QtQuick
import Orvanta

MissionCard {
    id: mission
    readonly property color ink: claimable ? Look.textOnColor : Look.text

    MissionReward { iconName: "_imgGoldReward"; textName: "_txtGoldReward"; color: mission.ink }
    MissionReward { iconName: "_imgAccountExpReward"; textName: "_txtAccountExpReward"; color: mission.ink }
}
