import QtQuick
import Orvanta
import Orvanta.Models

// Zivor's skin "First Snow": a skier.
Zivor {
    id: snow

    coat: "#ffffff"
    belly: "#d5ecff"
    shirt: "#e8354a"
    trousers: "#2e6fe0"
    scarf: "#ffd23f"
    shoe: "#ff8a1f"

    component Ski: BoxShape { at: "14,-43,0"; size: "108,7,20"; round: 3; color: "#ffd23f" }
    component Tip: Ski { at: "74,-37,0"; turn: "0,0,36"; size: "28,7,20" }

    footNear.data: [ Ski { }, Tip { } ]
    footFar.data: [ Ski { }, Tip { } ]
    torso.data: [
        BoxShape { at: "10,96,0"; size: "33,48,38"; round: 14; color: snow.shirt; outlined: false },
        BoxShape { at: "2,100,0"; size: "52,12,48"; round: 5; color: "#ffffff"; outlined: false }
    ]
    ears.data: [
        PlateShape { at: "0,58,13"; turn: "0,34,0"; size: "1,1,20"; outline: [[-17,-16],[17,-16],[8,26],[-9,26]]; round: 7; color: "#e8354a"; twin: true },
        BallShape { at: "0,90,13"; size: "24,24,24"; color: "#ffffff"; twin: true }
    ]
    head.data: [
        BoxShape { at: "18,53,0"; turn: "0,0,14"; size: "46,20,56"; round: 10; color: "#ff8a1f" },
        BoxShape { at: "28,56,0"; turn: "0,0,14"; size: "32,12,46"; round: 7; color: "#7fe0ff"; glow: 0.4; outlined: false }
    ]
}
