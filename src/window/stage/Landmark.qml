import QtQuick
import Orvanta

// What tells one map from another, and the hill that it stands on. It comes so often that there is always one in sight.
Scenery {
    span: 6400

    DomeShape {
        at: "-400,-1950,-3600"
        size: "5200,2700,900"
        color: Surroundings.backdrop?.grass ?? "white"
    }
}
