import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property bool inSettings: false
    readonly property point leftSide: Qt.point(0, 0)
    // The middle of those that lie round a thumb.
    readonly property point underThumb: Qt.point(0.94, 0.03)

    animated: false
    ControlSet {
        objectName: "SIX_BUTTONS"
        JumpControl { objectName: "Jump"; anchor: screen.leftSide }
        SlideControl { objectName: "Slide"; anchor: screen.leftSide }
        ItemControl { objectName: "ItemButtonUI"; anchor: screen.leftSide }
        WireControl { objectName: "Wire" }
        SkillControl { objectName: "Skill1ButtonUI" }
        ParryControl { objectName: "ParryButtonUI" }
    }
    ControlSet {
        objectName: "JOYSTICK_AUTORUN"
        steering: StickArea { objectName: "_fourWayStick" }
        JumpControl { objectName: "Jump" }
        WireControl { objectName: "Wire" }
        SkillControl { objectName: "Skill1ButtonUI" }
        ItemControl { objectName: "ItemButtonUI" }
        ParryControl { objectName: "ParryButtonUI"; anchor: Qt.point(0.72, 0) }
    }
    ControlSet {
        objectName: "JOYSTICK"
        steering: StickArea { objectName: "_joystick" }
        JumpControl { objectName: "Jump"; anchor: screen.underThumb }
        WireControl { objectName: "Wire"; anchor: screen.underThumb }
        SkillControl { objectName: "Skill1ButtonUI"; anchor: screen.underThumb }
        ItemControl { objectName: "ItemButtonUI"; anchor: screen.underThumb }
        ParryControl { objectName: "ParryButtonUI"; anchor: screen.underThumb }
    }
    ControlSet {
        objectName: "TOUCH"
        steering: TouchArea { objectName: "_swipes"; anchors.fill: parent; Game.components: [{ type: "OVTouchSwipeInput" }] }
        WireControl { objectName: "Wire" }
        SkillControl { objectName: "Skill1ButtonUI" }
        ItemControl { objectName: "ItemButtonUI" }
    }
    ControlSet {
        objectName: "DIRECTION_BUTTONS"
        steering: OVDirectionButton {
            objectName: "_directionButton"
            anchors { left: parent.left; bottom: parent.bottom; margins: 2 * Look.margin }
        }
        JumpControl { objectName: "Jump"; anchor: screen.underThumb }
        WireControl { objectName: "Wire"; anchor: screen.underThumb }
        SkillControl { objectName: "Skill1ButtonUI"; anchor: screen.underThumb }
        ItemControl { objectName: "ItemButtonUI"; anchor: screen.underThumb }
        ParryControl { objectName: "ParryButtonUI"; anchor: screen.underThumb }
    }
}
