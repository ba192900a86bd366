import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A cloud that charges. A thin line shows where it will strike, and then turns into a flash.
Toy {
    id: bolt
    property real strikes: 0   // 1 when the cloud is charged; set by the game
    property real above: 110  // height of the cloud; in a race, it floats above the runner's name
    readonly property real charge: Math.min(bolt.age / 2, 1)
    readonly property int beat: Math.floor(bolt.age * 20)  // changes 20 times a second, and makes the light flicker

    component Flash: Part {  // one of two zigzag lines, which are shown in turn
        id: flash
        required property int shownBeat  // 0 or 1: visible in even or odd beats
        visible: bolt.strikes && bolt.beat % 2 === shownBeat
        function zigzag(height) {
            return Array.from({ length: 31 }, (_, i) => [i * 100, height + (i % 2 === flash.shownBeat ? 24 : -24)])
        }
        PlateShape { outline: flash.zigzag(-13).concat(flash.zigzag(13).reverse()); size: "0,0,16"; smooth: false; round: 2; color: "#ffe93d"; glow: 1; outlined: false }
        BoxShape { at: "1500,0,10"; size: "2960,16,10"; round: 0; color: "white"; glow: 1; twin: true; outlined: false }
    }

    Part {
        y: bolt.above
        scale: Qt.vector3d(1, 1, 1).times(0.4 + 0.6 * bolt.charge + (bolt.strikes ? 0.2 : 0.04 * Math.sin(bolt.age * 30)))
        BallShape { at: "-34,0,0"; size: "70,54,50"; color: "#6d6aa8" }
        BallShape { at: "34,0,0"; size: "74,52,50"; color: "#6d6aa8" }
        BallShape { at: "0,18,0"; size: "84,70,60"; color: "#8d8ac8" }
        PlateShape { at: "0,-2,34"; outline: [[-9,-42],[32,14],[7,12],[14,46],[-32,-7],[-5,-7]]; size: "0,0,8"; smooth: false; round: 2; color: "#ffe93d"; glow: 1; twin: true }
    }
    Part {
        visible: !bolt.strikes && bolt.beat % 3
        scale: Qt.vector3d(1, 0.3 + 0.7 * bolt.charge, 1)
        BoxShape { at: "1500,0,0"; size: "3000,7,7"; round: 0; color: "#ffe93d"; glow: 1; outlined: false }
    }
    Flash { shownBeat: 0 }
    Flash { shownBeat: 1 }
    Node {
        y: bolt.above - 10
        PuffSource { rate: 26; life: 0.3; size: 13; area: "60,40,20"; spread: "240,240,40"; color: "#fff9b0"; glow: 1 }
    }
}
