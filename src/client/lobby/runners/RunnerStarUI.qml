import QtQuick
import Orvanta

// These stars are drawn as discs, since pointed stars stand for upgrades of the skill.
Item {
    id: star
    readonly property list<color> colors: [Look.edge, Look.tiers[0], Look.tiers[1], Look.tiers[2], Look.tiers[3]]
    readonly property int grades: colors.length - 1
    property real grade: 0
    property real next: 0
    implicitWidth: 34
    implicitHeight: 34

    Rectangle {  // an effect that grows out of the star
        id: ring
        anchors.centerIn: parent
        width: parent.width
        height: width
        radius: width / 2
        color: "transparent"
        border { color: Look.gold; width: 5 }
        opacity: 0
    }
    Rectangle {
        anchors.fill: parent
        radius: width / 2
        color: star.colors[star.grade]
        border { color: star.grade > 0 ? Look.ink : Look.edge; width: 4 }
    }
    Rectangle {
        anchors.fill: parent
        radius: width / 2
        visible: star.next > 0
        color: star.colors[star.next]
        border { color: Look.ink; width: 4 }
        SequentialAnimation on opacity {
            running: star.next > 0 && star.visible
            loops: Animation.Infinite
            PropertyAction { value: 1 }
            PauseAnimation { duration: 500 }
            PropertyAction { value: 0 }
            PauseAnimation { duration: 500 }
        }
    }
    ParallelAnimation {
        objectName: "RankUp"
        NumberAnimation { target: ring; property: "scale"; from: 1; to: 3; duration: 1000; easing.type: Easing.OutCubic }
        NumberAnimation { target: ring; property: "opacity"; from: 1; to: 0; duration: 1000 }
    }
}
