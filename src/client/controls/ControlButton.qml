import QtQuick
import Orvanta

// Something for the thumb that does what its control does. Its place is that of its middle.
RoundButton {
    id: button
    property string control
    property string picture
    property point anchor: Qt.point(1, 0)
    property point pivot: Qt.point(0.5, 0.5)

    silent: true
    width: 190
    height: 190
    icon: Qt.resolvedUrl("icons/" + picture + ".svg")
    Game.components: [{ type: "ScreenButton", control: button.control }]
}
