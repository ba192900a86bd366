import QtQuick
import Orvanta

ControlButton {
    picture: Qt.resolvedUrl("icons/item.svg")
    color: Look.dozavi
    control: "<Gamepad>/buttonWest"
    ability: "ItemUI"
}
