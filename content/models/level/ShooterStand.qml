import Orvanta

// The stand of a shooter's barrel.
Toy {
    Part {
        BoxShape { at: "0,8,0"; size: "84,16,80"; round: 6; color: "#6b4630" }
        PlateShape { outline: [[-30,10],[30,10],[12,54],[-12,54]]; at: "0,0,34"; size: "0,0,10"; round: 3; color: "#a56a3f"; twin: true }
    }
}
