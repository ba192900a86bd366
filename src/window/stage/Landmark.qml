import QtQuick
import Orvanta

// The base of landmarks: large objects in the background, by which players recognise a map. The landmark
// stands on a hill, and both are repeated so often that one is always in sight.
Scenery {
    span: 6400

    DomeShape {
        at: "-400,-1950,-3600"
        size: "5200,2700,900"
        color: Surroundings.backdrop?.grass ?? "white"
    }
}
