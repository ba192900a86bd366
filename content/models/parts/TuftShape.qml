import Orvanta

// A small ball with half as many corners as a BallShape, for wool, clouds or light bulbs.
TurnedShape {
    property real reach: 20

    smooth: false
    profile: [[1,reach],[reach * 0.7,reach * 0.72],[reach,0],[reach * 0.7,-reach * 0.72],[1,-reach]]
}
