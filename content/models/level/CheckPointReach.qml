import Orvanta
import Orvanta.Models

// A circle around a checkpoint in the test room, in which a runner reaches it. The game scales the circle; a
// radius of 100 stands for the whole distance.
Toy {
    id: circle
    property real next: 1  // 1 for the next checkpoint, 0 for the one after it

    Part { RingShape { reach: 99; thick: 1; color: circle.next ? Look.gold : "white"; glow: 0.7; outlined: false } }
}
