import QtQuick
import Orvanta
import Orvanta.Models

// A part that a runner wears and that lags behind the runner's movements, such as a ribbon or the ears of a
// hat.
Part {
    required property Runner on
    property real rest: 0      // angle in degrees while the runner stands still
    property real swing: 0.8   // how far the part swings compared with the runner's ears; negative for parts that hang down
    property real wind: 4      // how far the part always sways, in degrees

    eulerRotation.z: rest - on.motion.ears * swing + wind * Math.sin(on.age * 5 + rest)
}
