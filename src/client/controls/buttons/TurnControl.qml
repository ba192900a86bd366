import QtQuick
import Orvanta

ControlButton {
    picture: Qt.resolvedUrl("icons/turn.svg")
    color: Look.secondary
    control: "<Gamepad>/leftTrigger"
}
