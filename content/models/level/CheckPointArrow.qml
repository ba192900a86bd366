import Orvanta
import Orvanta.Models

// An arrow in the test room that points towards a checkpoint. The game turns it around the player's runner.
Toy {
    id: arrow
    property real next: 1  // 1 for the next checkpoint, 0 for the one after it

    Part {
        x: arrow.next ? 250 : 165
        z: 60
        PlateShape { smooth: false; outline: [[-34,-36],[48,0],[-34,36],[-16,0]]; size: "1,1,10"; color: arrow.next ? Look.gold : "white"; glow: 0.6 }
    }
}
