import Orvanta

// A ring that faces the viewer.
TurnedShape {
    property real reach: 50
    property real thick: 5

    turn: "90,0,0"
    smooth: false
    profile: [[reach, thick], [reach + thick, 0], [reach, -thick], [reach - thick, 0], [reach, thick]]
}
