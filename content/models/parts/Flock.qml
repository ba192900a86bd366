import QtQuick
import QtQuick3D
import Orvanta

// Birds that fly across the sky in the distance. Only drawn with the finer graphics settings.
Node {
    id: flock
    required property real age
    required property color color

    visible: Surroundings.fine
    x: (age * 130) % 8000 - 4000
    y: 1300 + 120 * Math.sin(age * 0.3)
    z: -4200
    scale: "2,2,2"

    component Wing: Part {
        outlined: false
        scenery: true
        BoxShape { at: "48,0,0"; size: "100,16,30"; round: 8; taper: 0.5; color: flock.color }
    }
    component Bird: Node {
        id: bird
        property real start
        readonly property real beat: 28 * Math.sin(flock.age * 7 + start) + 12
        Wing { eulerRotation.z: bird.beat }
        Wing { eulerRotation: Qt.vector3d(0, 180, bird.beat) }
    }
    Bird {}
    Bird { x: -260; y: 110; start: 1.7 }
    Bird { x: -300; y: -120; start: 3.1 }
    Bird { x: -560; y: 190; start: 4.4 }
}
