import QtQuick
import QtQuick3D
import Orvanta

// What all heroes have in common: how the whole body moves, the dust, and how the race marks them. The parts of a
// hero hang in it and take their angles from `motion`.
Figure {
    id: runner

    default property alias parts: trunk.data
    readonly property RunnerMotion motion: RunnerMotion { act: runner.act }
    readonly property bool blinks: (age + blinkOffset) % 3.4 < 0.12 || act.clip === "Nap"
    property real blinkOffset: 0
    property real ground: -1  // how far the ground is below its feet, and how steep; its shadow falls there
    property real slope: 0
    property real middle: 80  // height around which it swings on the wire

    // How a race marks its runners: flashes, power-ups, and who is whose.
    property real _HitBlink: 0
    property real _GetLifeOrb: 0
    property real _GetManaOrb: 0
    property real _Candy: 0
    property real _Stealth: 0
    property real _LookUp: 0  // degrees; in the lobby he follows the pointer
    property color _Color: "white"
    property real _UseMyCharacterOutlineColor: 0
    property real _IsMyCharacter: 0
    property real _USEDOTTEX_ON: 0  // others are a little see-through

    body.x: _IsMyCharacter ? 40 : _AfterImage ? -40 : 0  // in front of the others
    // It blinks, so that one who is hurt all the time can still be told from the others.
    material.flash: _HitBlink ? Surroundings.amounts(Look.panel, 0.45 + 0.4 * Math.cos(25 * age))
        : _GetLifeOrb ? Surroundings.amounts(Look.good, 0.55)
        : _GetManaOrb ? Surroundings.amounts(Look.secondary, 0.55)
        : _Candy ? Surroundings.amounts(Look.gold, 0.45)
        : _AfterImage ? pale : Qt.vector4d(1, 1, 1, 0)
    material.solid: _AfterImage ? faded : _Stealth ? 0.35 : _Color.a < 1 ? 0.6 : _USEDOTTEX_ON ? 0.95 : 1
    lineColor: _UseMyCharacterOutlineColor ? Look.mine : Look.ink

    Node {
        y: runner.middle + runner.motion.lift
        eulerRotation.z: runner.motion.tilt
        Node {
            id: trunk
            y: -runner.middle
            eulerRotation.z: runner._LookUp - runner.motion.lean
            scale: Qt.vector3d(1 + runner.motion.squash * 0.6, 1 - runner.motion.squash, 1 + runner.motion.squash * 0.6)
        }
    }
    Shade {
        visible: runner.ground >= 0 && runner.ground < 6
        y: -100 * runner.ground + 5
        eulerRotation.z: runner.slope
        size: 110 / (1 + runner.ground * 0.4)
    }
    Node {
        y: 9
        PuffSource {
            on: runner.act.clip === "Run" && !runner._AfterImage
            rate: 13; life: 0.34; size: 22; area: "14,4,16"; speed: "-50,40,0"; spread: "40,26,30"
            color: Look.dust
        }
    }
    Node {
        x: 30
        PuffSource {
            on: runner.act.clip === "Turn"
            rate: 40; life: 0.5; size: 30; area: "12,3,16"; speed: "120,90,0"; spread: "80,50,40"
            color: Look.dust
        }
    }
}
