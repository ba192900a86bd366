import QtQuick
import Orvanta

// A progress bar. In C++ it is a Slider, but the player can't move it.
SliderArea {
    id: bar
    property color color: Look.gold
    property color track: Look.field

    enabled: false  // lets touches through
    implicitWidth: 640
    implicitHeight: 40

    Rectangle { anchors.fill: parent; radius: height / 2; color: bar.track }
    Rectangle {
        x: 6
        y: 6
        width: Math.max(height, (bar.width - 12) * Math.min(1, bar.share))
        height: bar.height - 12
        radius: height / 2
        color: bar.color
        visible: bar.share > 0
        Behavior on width { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
    }
}
