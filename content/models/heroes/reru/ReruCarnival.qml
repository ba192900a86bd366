import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Reru's skin "Carnival": a carnival tent with circling lights for a cap.
Reru {
    id: carnival

    boot: "#2e6fe0"

    component Stripe: TubeShape { path: [[4,62,0],[36,33,0],[68,4,0]]; radii: [3,9,13]; color: "#f2354a"; outlined: false }
    component Bulb: TuftShape { reach: 8; color: "#ffe27a"; glow: 1 }

    cap: Part {
        TurnedShape { profile: [[1,70],[10,60],[36,38],[74,6],[76,-8],[60,-11],[30,-6],[1,-4]]; color: "#ffffff" }
        Stripe { }
        Stripe { turn: "0,60,0" }
        Stripe { turn: "0,120,0" }
        Stripe { turn: "0,180,0" }
        Stripe { turn: "0,240,0" }
        Stripe { turn: "0,300,0" }
        BoxShape { at: "0,82,0"; size: "6,38,6"; round: 2; color: Look.gold }
        Part {
            y: -8
            eulerRotation.y: carnival.age * 60
            Bulb { at: "74,0,0" }
            Bulb { at: "37,0,64" }
            Bulb { at: "-37,0,64" }
            Bulb { at: "-74,0,0" }
            Bulb { at: "-37,0,-64" }
            Bulb { at: "37,0,-64" }
        }
        Loose {
            on: carnival
            position: "-2,92,0"
            swing: 0.3
            PlateShape { size: "0,0,6"; smooth: false; round: 2; outline: [[0,-10],[0,12],[-44,2]]; color: "#2e9bff" }
        }
    }
}
