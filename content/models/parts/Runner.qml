import QtQuick
import QtQuick3D
import Orvanta

// The base of all heroes: how the body moves as a whole, the shadow, the dust, and the marks that a race puts
// on runners. The parts of a hero take their angles from `motion`.
Figure {
    id: runner

    default property alias parts: trunk.data
    readonly property RunnerMotion motion: RunnerMotion { act: runner.act }
    // Blinks for a moment every 3.4 seconds.
    readonly property bool blinks: (age + blinkOffset) % 3.4 < 0.12 || act.clip === "Nap"
    property real blinkOffset: 0
    property real ground: -1  // cells from the feet down to the ground, where the shadow is drawn; -1 without a shadow
    property real slope: 0    // of the ground, in degrees
    property real middle: 80  // height of the point around which the body turns

    // The game sets these properties to show hits, items and whose runner it is. Most are 0 or 1.
    property real _HitBlink: 0
    property real _GetLifeOrb: 0
    property real _GetManaOrb: 0
    property real _Candy: 0   // 1 while the runner has super armour
    property real _Stealth: 0
    property real _LookUp: 0  // degrees by which the runner looks up; in the lobby, he looks at the pointer
    property color _Color: "white"  // only its alpha is used, which is below 1 while the runner is invincible
    property real _UseMyCharacterOutlineColor: 0
    property real _IsMyCharacter: 0
    property real _USEDOTTEX_ON: 0  // the runners of other players are slightly transparent

    body.x: _IsMyCharacter ? 40 : _AfterImage ? -40 : 0  // the player's own runner is drawn in front of the others
    // The flash after a hit pulses, so that a runner who is hit all the time can still be recognised.
    material.flash: _HitBlink ? Surroundings.colorVector(Look.panel, 0.45 + 0.4 * Math.cos(25 * age))
        : _GetLifeOrb ? Surroundings.colorVector(Look.good, 0.55)
        : _GetManaOrb ? Surroundings.colorVector(Look.secondary, 0.55)
        : _Candy ? Surroundings.colorVector(Look.gold, 0.45)
        : _AfterImage ? afterImageFlash : Qt.vector4d(1, 1, 1, 0)
    material.solid: _AfterImage ? afterImageOpacity
        : _Stealth ? 0.35
        : _Color.a < 1 ? 0.6
        : _USEDOTTEX_ON ? 0.95 : 1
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
