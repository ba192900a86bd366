import QtQuick
import Orvanta
import Orvanta.Models

// Zuziru's skin "Birthday": a cake with burning candles.
Zuziru {
    id: birthday

    coat: "#ff8fc4"
    hood: "#a8603a"
    collar: "#ffffff"

    component Icing: BoxShape { size: "16,26,16"; round: 8; color: "#ffffff" }
    component Candle: TurnedShape { smooth: false; profile: [[1,34],[8,33],[8,-4],[1,-5]]; color: "#5fd0ff" }
    component Fire: TurnedShape { profile: [[1,34],[5,24],[10,8],[6,-3],[1,-4]]; color: "#ff8a1f"; glow: 0.7 }

    flame: Part {
        Candle { }
        Candle { at: "-4,-8,26"; turn: "12,0,4"; color: "#ffd23f" }
        Candle { at: "-4,-8,-26"; turn: "-12,0,4"; color: "#7be08a" }
        Part {
            scale.y: 1 + 0.12 * Math.sin(birthday.age * 13)
            y: 36
            Fire { profile: [[1,46],[6,32],[14,12],[9,-4],[1,-5]] }
            Fire { at: "-6,-8,34" }
            Fire { at: "-6,-8,-34" }
        }
    }
    head.data: [
        TurnedShape { at: "-2,32,0"; profile: [[1,45],[22,40],[38,26],[45,10],[43,2],[34,3],[1,4]]; color: "#fff6fb" },
        Icing { at: "37,38,20" },
        Icing { at: "14,32,38"; size: "18,36,16" },
        Icing { at: "-14,34,38"; size: "17,28,16" },
        Icing { at: "-36,30,18"; size: "16,36,18" },
        Icing { at: "14,32,-38" },
        Icing { at: "-14,34,-38" },
        BoxShape { at: "28,58,18"; turn: "0,30,-40"; size: "13,5,5"; round: 2; color: "#ff4f7b"; outlined: false },
        BoxShape { at: "8,62,28"; turn: "40,70,0"; size: "13,5,5"; round: 2; color: "#2e9bff"; outlined: false },
        BoxShape { at: "-22,58,26"; turn: "40,20,30"; size: "13,5,5"; round: 2; color: "#ff8a1f"; outlined: false }
    ]
}
