import QtQuick
import Orvanta

ControlButton {
    picture: Qt.resolvedUrl("icons/skill.svg")
    color: Look.zuziru
    control: "<Gamepad>/buttonEast"
    ability: "ActiveSkillUI"
}
