import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Doze's skin "Luna": a moon moth with glowing moons on its wings.
Doze {
    id: luna

    fur: "#ffffff"
    body: "#4a56a8"

    wing: Part {
        PlateShape { size: "0,0,8"; outline: [[8,-4],[24,40],[30,78],[0,92],[-44,82],[-78,52],[-66,22],[-40,6],[-14,-6]]; round: 4; color: "#5fe89a"; glow: 0.4 }
        PlateShape { size: "0,0,8"; outline: [[4,2],[-30,8],[-50,-8],[-54,-40],[-84,-74],[-104,-78],[-90,-92],[-62,-84],[-34,-50],[-20,-26],[-4,-14]]; round: 4; color: "#2fc48f"; glow: 0.4 }
        // A full moon on the upper half of the wing, and a crescent on the lower half.
        BallShape { at: "-26,50,4"; size: "36,36,6"; color: "#fffbd0"; glow: 1; twin: true; outlined: false }
        BallShape { at: "-28,-14,4"; size: "22,22,6"; color: "#fffbd0"; glow: 1; twin: true; outlined: false }
        BallShape { at: "-22,-10,7"; size: "18,20,6"; color: "#2fc48f"; glow: 0.4; twin: true; outlined: false }
        PuffSource { rate: 8; life: 1; size: 9; area: "40,60,2"; speed: "-30,0,0"; spread: "10,16,0"; weight: 20; color: "#fffbd0"; glow: 1 }
    }
    head.data: PlateShape { at: "20,45,0"; turn: "0,90,0"; size: "0,0,8"; smooth: false; round: 2; outline: [[-15,10],[-10,-4],[0,-9],[10,-4],[15,10],[7,2],[0,0],[-7,2]]; color: Look.gold; glow: 0.8 }
}
