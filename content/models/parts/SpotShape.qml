import Orvanta

// A round spot on the near side and on the far one: an eye, a shine. Far lighter than a ball.
TurnedShape {
    property real reach: 8

    turn: "90,0,0"
    profile: [[0,3],[reach,0]]
    twin: true
    outlined: false
}
