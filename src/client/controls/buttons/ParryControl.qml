import QtQuick
import Orvanta

ControlButton {
    picture: Qt.resolvedUrl("icons/parry.svg")
    color: Look.secondary
    control: "<Gamepad>/rightTrigger"
    ability: "ParryButtonUI"
}
