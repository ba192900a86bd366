import Orvanta

// A small ball with half the corners of a BallShape: wool, clouds, bulbs.
TurnedShape {
    property real reach: 20

    smooth: false
    profile: [[1,reach],[reach * 0.7,reach * 0.72],[reach,0],[reach * 0.7,-reach * 0.72],[1,-reach]]
}
