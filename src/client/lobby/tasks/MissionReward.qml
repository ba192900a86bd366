import QtQuick
import Orvanta

// An icon and the amount of a mission's reward.
Row {
    id: reward
    property string iconName
    property string textName
    property color color: Look.text
    height: 52
    spacing: 6
    Picture { objectName: reward.iconName; anchors.verticalCenter: parent.verticalCenter; width: 46; height: 46 }
    Label { objectName: reward.textName; anchors.verticalCenter: parent.verticalCenter; color: reward.color; font { pixelSize: 30; weight: Look.heavy } }
}
