import QtQuick
import Orvanta

ScreenFrame {
    id: screen

    ScreenFrame {
        id: zone
        objectName: "_deadZoneRoot"
        shown: false

        Item {
            id: safe
            objectName: "_deadZoneMaskImage"
            // 1 for the sides that threaten the player, else 0.
            property real fromLeft: 1
            property real fromRight: 1
            property real fromAbove: 1
            property real fromBelow: 1
            property real shrinkProgress: 0  // how far the zone has shrunk, from 0 to 1
            readonly property color heat: Qt.tint("#ffa01f", Qt.alpha(Look.danger, shrinkProgress))
        }
        DeadZoneEdge { color: safe.heat; threat: safe.fromLeft; room: safe.width; x: safe.x; y: zone.height / 2; length: zone.height; depth: x }
        DeadZoneEdge { color: safe.heat; threat: safe.fromRight; room: safe.width; x: safe.x + safe.width; y: zone.height / 2; length: zone.height; depth: zone.width - x; rotation: 180 }
        DeadZoneEdge { color: safe.heat; threat: safe.fromAbove; room: safe.height; x: zone.width / 2; y: safe.y; length: zone.width; depth: y; rotation: 90 }
        DeadZoneEdge { color: safe.heat; threat: safe.fromBelow; room: safe.height; x: zone.width / 2; y: safe.y + safe.height; length: zone.width; depth: zone.height - y; rotation: 270 }

        Picture {
            id: glow
            objectName: "_deathGlow"
            property point pivot: Qt.point(0.5, 0.5)
            width: 1000
            height: 1000
            opacity: 0
            source: Qt.resolvedUrl("../icons/death_glow.svg")
            NumberAnimation { objectName: "Fade"; target: glow; property: "opacity"; from: 1; to: 0; duration: 2000 }
        }

        Rectangle {
            id: clock
            objectName: "_clock"
            readonly property bool soon: Number(until.text) <= 10
            x: 400
            y: 36
            width: 176
            height: 84
            radius: 42
            color: soon ? Look.bad : Look.ink
            border { width: 6; color: Look.ink }
            Picture { x: 8; y: 4; width: 76; height: 76; source: Qt.resolvedUrl("../icons/dead_zone.svg") }
            Label {
                id: until
                objectName: "_secondsUntil"
                x: 84
                width: 80
                height: parent.height
                horizontalAlignment: Text.AlignHCenter
                color: Look.textOnColor
                font { pixelSize: Look.title; weight: Look.heavy }
            }
            NumberAnimation { objectName: "Beat"; target: clock; property: "scale"; from: 1.3; to: 1; duration: 300; easing.type: Easing.OutBack }
        }

        DeadZoneBanner {
            id: alarm
            objectName: "_closesIn"
            text: Words.dead_zone_closes_in
            opacity: 0
            SequentialAnimation {
                objectName: "Alarm"
                PropertyAction { target: alarm; property: "opacity"; value: 1 }
                NumberAnimation { target: alarm; property: "scale"; from: 0.4; to: 1; duration: 350; easing.type: Easing.OutBack }
                PauseAnimation { duration: 1800 }
                NumberAnimation { target: alarm; property: "opacity"; to: 0; duration: Look.screen }
            }
        }

        Item {
            objectName: "_wayOut"
            anchors.fill: parent
            visible: false
            DeadZoneBanner { text: Words.dead_zone_way_out }
            Item {
                id: arrow
                objectName: "_arrow"
                property point pivot: Qt.point(0.5, 0.5)
                property real clockwiseAngle: 0  // degrees, from the right
                width: 150
                height: 150
                Picture { anchors.fill: parent; rotation: arrow.clockwiseAngle; source: Qt.resolvedUrl("../icons/way_out.svg") }
                BigLabel { objectName: "_secondsToLive"; anchors.centerIn: parent; size: 64 }
                NumberAnimation { objectName: "Beat"; target: arrow; property: "scale"; from: 1.3; to: 1; duration: 300; easing.type: Easing.OutBack }
            }
        }
    }
}
