import Orvanta
import Orvanta.Models

// Two balls that whirl around each other on a cord.
Toy {
    id: bola

    Part {
        eulerRotation.z: -bola.age * 900
        TubeShape { path: [[-24,0,0],[24,0,0]]; radii: [6]; color: Look.dust }
        BallShape { at: "-26,0,0"; size: "32,32,32"; color: Look.primary }
        BallShape { at: "26,0,0"; size: "32,32,32"; color: Look.primary }
        SpotShape { at: "-31,6,14"; reach: 5; color: "#ffd9b0"; glow: 1 }
        SpotShape { at: "31,-6,14"; reach: 5; color: "#ffd9b0"; glow: 1 }
    }
}
