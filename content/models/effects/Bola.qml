import Orvanta

// Two balls on a cord that whirl, until the cord has somebody's legs.
Toy {
    id: bola

    Part {
        eulerRotation.z: -bola.age * 900
        TubeShape { path: [[-24,0,0],[-8,9,0],[8,-9,0],[24,0,0]]; radii: [4]; color: Look.dust }
        BallShape { at: "-26,0,0"; size: "32,32,32"; color: Look.primary }
        BallShape { at: "26,0,0"; size: "32,32,32"; color: Look.primary }
        BallShape { at: "-31,6,13"; size: "11,8,8"; color: "#ffd9b0"; glow: 1; twin: true; outlined: false }
        BallShape { at: "31,-6,13"; size: "11,8,8"; color: "#ffd9b0"; glow: 1; twin: true; outlined: false }
    }
}
