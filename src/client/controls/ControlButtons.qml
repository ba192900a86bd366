import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property bool inSettings: false
    readonly property point leftSide: Qt.point(0, 0)
    // The anchor of buttons that are arranged around a thumb.
    readonly property point underThumb: Qt.point(0.94, 0.03)

    animated: false
    component Layout: ControlSet { movable: screen.inSettings }

    Layout {
        objectName: "SIX_BUTTONS"
        JumpControl { objectName: "Jump"; anchor: screen.leftSide }
        // The action Slide is the parry, which has its own button below. So the place of the button "Slide"
        // is free for the one that turns the runner round, which only this layout needs.
        TurnControl { objectName: "Slide"; anchor: screen.leftSide }
        ItemControl { objectName: "ItemButtonUI"; anchor: screen.leftSide }
        WireControl { objectName: "Wire" }
        SkillControl { objectName: "Skill1ButtonUI" }
        ParryControl { objectName: "ParryButtonUI" }
    }
    Layout {
        objectName: "JOYSTICK_AUTORUN"
        steering: [StickArea { objectName: "_fourWayStick" }, OVAutorunToggle { runs: true }]
        JumpControl { objectName: "Jump" }
        WireControl { objectName: "Wire" }
        SkillControl { objectName: "Skill1ButtonUI" }
        ItemControl { objectName: "ItemButtonUI" }
        ParryControl { objectName: "ParryButtonUI"; anchor: Qt.point(0.72, 0) }
    }
    Layout {
        objectName: "JOYSTICK"
        steering: [StickArea { objectName: "_joystick" }, OVAutorunToggle {}]
        JumpControl { objectName: "Jump"; anchor: screen.underThumb }
        WireControl { objectName: "Wire"; anchor: screen.underThumb }
        SkillControl { objectName: "Skill1ButtonUI"; anchor: screen.underThumb }
        ItemControl { objectName: "ItemButtonUI"; anchor: screen.underThumb }
        ParryControl { objectName: "ParryButtonUI"; anchor: screen.underThumb }
    }
    Layout {
        objectName: "TOUCH"
        steering: TouchArea { objectName: "_swipes"; anchors.fill: parent; Game.components: [{ type: "OVTouchSwipeInput" }] }
        WireControl { objectName: "Wire" }
        SkillControl { objectName: "Skill1ButtonUI" }
        ItemControl { objectName: "ItemButtonUI" }
    }
    Layout {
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
    ControlSet {
        objectName: "KEYS"
        Row {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
            spacing: Look.gap
            KeyHint { button: "Jump"; action: "Jump"; picture: Qt.resolvedUrl("buttons/icons/jump.svg"); color: Look.good; size: 80 }
            KeyHint { button: "Wire"; action: "Wire"; picture: Qt.resolvedUrl("buttons/icons/wire.svg"); color: Look.primary; size: 80 }
            KeyHint { button: "ParryButtonUI"; action: "Slide"; picture: Qt.resolvedUrl("buttons/icons/parry.svg"); color: Look.secondary; ability: "ParryButtonUI" }
            KeyHint { button: "Skill1ButtonUI"; action: "Skill1"; color: Look.zuziru; ability: "ActiveSkillUI" }
            KeyHint { button: "ItemButtonUI"; action: "Item"; color: Look.dozavi; ability: "ItemUI" }
        }
    }
}
