import Orvanta

// The stand of a laser's eye.
Toy {
    Part {
        TurnedShape { profile: [[1,34],[14,32],[16,16],[34,8],[40,0]]; color: "#4a3f78" }
        TurnedShape { profile: [[18,18],[21,14],[25,12]]; color: Look.secondary; outlined: false }
    }
}
