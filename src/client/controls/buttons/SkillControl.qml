import QtQuick
import Orvanta

ControlButton {
    id: button
    picture: Qt.resolvedUrl("icons/skill.svg")
    color: Look.zuziru
    control: "<Gamepad>/buttonEast"
    ability: "ActiveSkillUI"
    AimStick { control: button.control }
}
