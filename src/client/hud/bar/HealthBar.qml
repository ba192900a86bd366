import QtQuick
import Orvanta

// A health bar. Health that has just been lost stays white for a moment.
Rectangle {
    id: bar
    property real healthFraction: 1
    property bool own: false
    readonly property real edge: height / 5
    readonly property real maxFillWidth: width - 2 * edge
    readonly property color full: own ? Look.good : Look.primary

    radius: height / 2
    color: Look.ink

    component Fill: Rectangle {
        x: bar.edge
        y: bar.edge
        width: bar.maxFillWidth * Math.max(0, Math.min(bar.healthFraction, 1))
        height: bar.height - 2 * bar.edge
        radius: height / 2
    }
    Fill {
        color: Look.panel
        Behavior on width {
            SequentialAnimation {
                PauseAnimation { duration: Look.screen }
                NumberAnimation { duration: Look.screen; easing.type: Easing.InQuad }
            }
        }
    }
    Fill { color: bar.healthFraction > 0.3 ? bar.full : Look.bad }
}
