import QtQuick
import Orvanta

ControlButton {
    picture: Qt.resolvedUrl("icons/wire.svg")
    color: Look.primary
    control: "<Gamepad>/buttonNorth"
}
