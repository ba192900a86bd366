import QtQuick
import QtQuick3D
import Orvanta

// Small particles that float in the air around the track, such as pollen or sparks. Only drawn with the finer
// graphics settings.
Node {
    id: motes
    required property Backdrop of
    property alias color: source.color
    property alias glow: source.glow

    // Follows the camera, although the scenery around it is moved in steps of `span`.
    x: Surroundings.eye.x - Math.round(Surroundings.eye.x / of.span) * of.span
    y: Surroundings.eye.y * (1 - of.rises)
    z: -350
    PuffSource {
        id: source
        on: Surroundings.fine
        rate: 16; life: 5; size: 24; area: "1700,900,260"; speed: "-30,14,0"; spread: "40,30,10"; drag: 0; weight: -3
    }
}
