import Orvanta
import Orvanta.Models

// A circle around a checkpoint in the test room, in which a runner reaches it. The game scales the circle; a
// radius of 100 stands for the whole distance.
Toy {
    id: place
    property real next: 1

    Part { RingShape { reach: 99; thick: 1; color: place.next ? Look.gold : "white"; glow: 0.7; outlined: false } }
}
