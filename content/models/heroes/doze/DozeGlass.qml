import QtQuick
import Orvanta
import Orvanta.Models

// Doze's skin "Stained Glass", with wings like a church window.
Doze {
    id: glass

    fur: "#fff3d0"
    body: "#c98a2b"
    material.shine: 0.8

    component Pane: PlateShape { size: "0,0,12"; smooth: false; round: 1; glow: 0.65; outlined: false }

    wing: Part {
        PlateShape { size: "0,0,8"; outline: [[8,-4],[22,34],[18,68],[-4,88],[-42,84],[-70,58],[-72,26],[-46,6],[-14,-6]]; round: 4; color: "#4a3352" }
        PlateShape { size: "0,0,8"; outline: [[4,2],[-30,6],[-58,0],[-66,-24],[-50,-46],[-24,-44],[-4,-22]]; round: 4; color: "#4a3352" }
        Pane { outline: [[4,4],[14,34],[-6,32]]; color: "#ffd23f" }
        Pane { outline: [[-6,38],[14,40],[12,66],[-4,80]]; color: "#ff4f5e" }
        Pane { outline: [[-11,40],[-10,81],[-36,78]]; color: "#2e9bff" }
        Pane { outline: [[-15,36],[-42,74],[-64,54]]; color: "#31c48d" }
        Pane { outline: [[-14,30],[-65,48],[-66,29],[-44,12]]; color: "#b06bff" }
        Pane { outline: [[-10,26],[-38,9],[-14,0],[-2,2]]; color: "#ff8a1f" }
        Pane { outline: [[-6,-4],[-30,0],[-12,-22]]; color: "#2e9bff" }
        Pane { outline: [[-16,-24],[-34,0],[-54,-5]]; color: "#ffd23f" }
        Pane { outline: [[-22,-26],[-56,-10],[-60,-24],[-48,-40],[-26,-38]]; color: "#ff4f5e" }
    }
}
