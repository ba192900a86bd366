import QtQuick
import Orvanta

ToggleSet {
    id: votes
    canAllBeOff: true
    width: 240
    height: 110

    component Thumb: ToggleArea {
        id: thumb
        property url icon
        readonly property real corner: height / 2
        group: votes
        width: 110
        height: 110
        Block {
            anchors.fill: parent
            radius: height / 2
            color: thumb.on ? Look.gold : Look.panel
            pressed: thumb.pressed
            Picture { anchors.centerIn: parent; width: 62; height: 62; scale: thumb.on ? 1.15 : 1; source: thumb.icon; Behavior on scale { NumberAnimation { duration: 200; easing.type: Easing.OutBack } } }
        }
    }
    Row {
        spacing: 20
        Thumb { objectName: "_likesToggle"; icon: Qt.resolvedUrl("../../lobby/world/icons/like.svg") }
        Thumb { objectName: "_dislikesToggle"; icon: Qt.resolvedUrl("../../lobby/world/icons/dislike.svg") }
    }
}
