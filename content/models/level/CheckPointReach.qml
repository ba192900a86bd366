import Orvanta
import Orvanta.Models

// How near a runner has to come; 100 is the whole way, and the game makes it as large as it is.
Toy {
    id: place
    property real next: 1

    Part { RingShape { reach: 99; thick: 1; color: place.next ? Look.gold : "white"; glow: 0.7; outlined: false } }
}
