import Orvanta

// A round, flat spot on both sides of z = 0, such as an eye or a highlight. It has far fewer corners than a
// BallShape.
TurnedShape {
    property real reach: 8

    turn: "90,0,0"
    profile: [[0,3],[reach,0]]
    twin: true
    outlined: false
}
