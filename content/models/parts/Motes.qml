import QtQuick
import QtQuick3D
import Orvanta

// What floats in the air around the track: pollen, sparks, glitter. An ornament: only a graphics card draws it.
Node {
    id: motes
    required property Backdrop of
    property alias color: source.color
    property alias glow: source.glow

    // Wherever one looks, whatever the land does meanwhile.
    x: Surroundings.eye.x - Math.round(Surroundings.eye.x / of.span) * of.span
    y: Surroundings.eye.y * (1 - of.rises)
    z: -350
    PuffSource {
        id: source
        on: Surroundings.fine
        rate: 16; life: 5; size: 24; area: "1700,900,260"; speed: "-30,14,0"; spread: "40,30,10"; drag: 0; weight: -3
    }
}
