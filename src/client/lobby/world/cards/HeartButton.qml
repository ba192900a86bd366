import QtQuick
import Orvanta

// Adds a map to the player's favourites or removes it. The heart is filled if the map is a favourite.
ButtonArea {
    id: button
    property bool on: false
    readonly property real corner: height / 2
    implicitWidth: Look.touch
    implicitHeight: Look.touch
    scale: pressed ? 0.85 : hovered ? 1.12 : 1
    Behavior on scale { NumberAnimation { duration: 160; easing.type: Easing.OutBack } }
    onOnChanged: if (on) beat.restart()

    Picture { id: heart; anchors { fill: parent; margins: 10 } source: Qt.resolvedUrl(button.on ? "../icons/heart.svg" : "../icons/no_heart.svg") }
    SequentialAnimation {
        id: beat
        NumberAnimation { target: heart; property: "scale"; to: 1.35; duration: 110; easing.type: Easing.OutCubic }
        NumberAnimation { target: heart; property: "scale"; to: 1; duration: 260; easing.type: Easing.OutBack }
    }
}
