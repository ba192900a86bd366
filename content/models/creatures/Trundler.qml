import QtQuick
import Orvanta
import Orvanta.Models

// A tortoise with a cushion for a shell, on which runners can jump.
WindUp {
    id: trundler

    component Foot: Part {
        y: 14
        BoxShape { at: "3,-4,0"; size: "26,20,22"; round: 8; color: "#7fb24a" }
    }
    Foot { x: 24; z: 24; eulerRotation.z: trundler.moves.step }
    Foot { x: -24; z: 24; eulerRotation.z: -trundler.moves.step }
    Foot { x: 24; z: -24; eulerRotation.z: -trundler.moves.step }
    Foot { x: -24; z: -24; eulerRotation.z: trundler.moves.step }
    Part {
        BoxShape { at: "0,26,0"; size: "88,20,76"; round: 10; color: "#7fb24a" }
        TurnedShape { at: "-4,34,0"; profile: [[1,44],[30,45],[44,36],[48,22],[44,8],[30,0],[1,0]]; color: "#ff8fb3" }
        TurnedShape { at: "-4,34,0"; profile: [[48,26],[51,22],[48,18]]; color: "#fff4dc"; outlined: false }
        BallShape { at: "-4,80,0"; size: "18,8,18"; color: Look.gold }
    }
    Part {
        x: 44; y: 40
        eulerRotation.z: trundler.moves.step * 0.15
        BallShape { at: "6,4,0"; size: "36,34,36"; color: "#9ccb5f" }
        BallShape { at: "20,-3,11"; size: "8,6,8"; color: "#ff9f8a"; twin: true; outlined: false }
    }
    Eyes { x: 60; y: 50; apart: 9; size: 9; closed: trundler.blinks }
}
