import QtQuick
import Orvanta
import Orvanta.Models

// Doze's skin "Paper Kite", with paper wings and a kite's tail.
Doze {
    id: kite

    fur: "#fff8e6"
    body: "#2e6fe0"

    component Bow: PlateShape { size: "0,0,7"; smooth: false; round: 2; outline: [[0,5],[-16,13],[-16,-13],[0,-5],[16,-13],[16,13]]; color: "#ffd23f" }

    wing: Part {
        PlateShape { size: "0,0,8"; smooth: false; round: 2; outline: [[12,-20],[14,40],[-34,94],[-88,36]]; color: "#ffffff" }
        PlateShape { size: "0,0,12"; smooth: false; round: 1; outline: [[-27,39],[8,44],[-33,86]]; color: "#f2354a"; outlined: false }
        PlateShape { size: "0,0,12"; smooth: false; round: 1; outline: [[6,-9],[-31,31],[-78,33]]; color: "#2e9bff"; outlined: false }
        PlateShape { size: "0,0,12"; smooth: false; round: 1; outline: [[9,-8],[10,35],[-23,31]]; color: "#ffd23f"; outlined: false }
    }
    Loose {
        on: kite
        position: "-20,48,0"
        swing: 0.4
        wind: 9
        TubeShape { path: [[0,0,0],[-26,-14,0],[-52,2,0],[-82,-12,0],[-104,0,0]]; radii: [3,3]; color: "#ffffff" }
        Bow { at: "-34,-10,0"; turn: "0,0,20" }
        Bow { at: "-66,-6,0"; turn: "0,0,-16"; color: "#f2354a" }
        Bow { at: "-102,0,0"; turn: "0,0,12"; color: "#2e9bff" }
    }
}
