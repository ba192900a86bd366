import QtQuick
import Orvanta

// A health bar. Health that has just been lost stays white for a moment.
Rectangle {
    id: bar
    property real healthFraction: 1
    property bool own: false  // whether the bar belongs to the player's own runner
    readonly property real edge: height / 5
    readonly property real maxFillWidth: width - 2 * edge
    readonly property color usualColor: own ? Look.good : Look.primary
    readonly property real lowFraction: 0.3  // up to here, the bar is red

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
    Fill { color: bar.healthFraction > bar.lowFraction ? bar.usualColor : Look.bad }
}
