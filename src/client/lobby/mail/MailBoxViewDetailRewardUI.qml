import QtQuick
import Orvanta

Item {
    id: reward
    property bool claimed: false
    width: 140
    height: 140
    ContentSlotUI { objectName: "_reward"; anchors.fill: parent; opacity: reward.claimed ? 0.35 : 1 }
    Picture {
        anchors.centerIn: parent
        width: 90
        height: 90
        visible: reward.claimed
        source: Qt.resolvedUrl("../tasks/done.svg")
    }
}
