import QtQuick
import Orvanta
import Orvanta.Models

// Zivor's skin "Harbour": a sailor with a lifebuoy.
Zivor {
    id: harbour

    shirt: "#ffffff"
    trousers: "#2451a8"
    scarf: "#e8354a"
    shoe: "#20346b"

    component Stripe: BoxShape { size: "48,7,47"; round: 3; color: "#2451a8"; outlined: false }

    torso.data: [
        Stripe { at: "1,112,0"; size: "44,7,43" },
        Stripe { at: "1,100,0" },
        TurnedShape { at: "0,82,0"; smooth: false; profile: [[34,12],[42,8],[44,0],[42,-8],[34,-12],[24,-10],[22,0],[24,10],[34,12]]; color: "#ff6a2b" },
        BoxShape { at: "34,82,0"; size: "25,28,20"; round: 9; color: "#ffffff"; outlined: false },
        BoxShape { at: "-34,82,0"; size: "25,28,20"; round: 9; color: "#ffffff"; outlined: false },
        BoxShape { at: "0,82,34"; size: "20,28,25"; round: 9; color: "#ffffff"; outlined: false; twin: true }
    ]
    head.data: [
        TurnedShape { at: "13,57,0"; turn: "0,0,4"; profile: [[1,15],[24,14],[27,8],[22,2],[22,-6],[1,-7]]; color: "#ffffff" },
        BoxShape { at: "13,53,0"; turn: "0,0,4"; size: "47,9,47"; round: 4; color: "#2451a8"; outlined: false }
    ]
}
