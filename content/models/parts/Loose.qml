import QtQuick
import Orvanta
import Orvanta.Models

// What a runner wears and what lags behind him: ears of a hat, ribbons, a bobble.
Part {
    required property Runner on
    property real rest: 0      // degrees, as he stands still
    property real swing: 0.8   // share of what his ears do; below 0 for what hangs down
    property real wind: 4      // degrees, all the time

    eulerRotation.z: rest - on.motion.ears * swing + wind * Math.sin(on.age * 5 + rest)
}
