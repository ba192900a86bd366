import QtQuick
import Orvanta

ControlButton {
    picture: Qt.resolvedUrl("icons/jump.svg")
    color: Look.good
    control: "<Gamepad>/buttonSouth"
}
