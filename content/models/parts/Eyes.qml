import QtQuick
import Orvanta

// Two eyes, one on each side of z = 0.
Part {
    id: eyes

    property real apart: 20
    property real size: 12
    property bool closed: false

    scale.y: closed ? 0.12 : 1
    BallShape { at: Qt.vector3d(0, 0, eyes.apart); size: Qt.vector3d(eyes.size * 0.7, eyes.size * 1.5, eyes.size); color: Look.ink; twin: true; outlined: false }
    BallShape { at: Qt.vector3d(eyes.size * 0.28, eyes.size * 0.32, eyes.apart); size: Qt.vector3d(eyes.size * 0.3, eyes.size * 0.5, eyes.size * 0.45); color: "white"; glow: 1; twin: true; outlined: false }
}
