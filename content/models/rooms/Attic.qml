import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The first room of a player: an attic with old furniture.
RoomShell {
    id: attic
    wide: 800; deep: 460; high: 390
    wall: "#f6cf9b"; boards: "#b9784a"; trim: "#e9b887"; slab: "#c98a5e"

    RoomWindow { x: -20; y: 230; z: attic.back + 4; wide: 150; high: 130; frame: "#9a6240"; age: attic.age }
    Part {  // beams
        BoxShape { at: "-250,195,-215"; size: "30,390,26"; round: 6; color: "#9a6240" }
        BoxShape { at: "250,195,-215"; size: "30,390,26"; round: 6; color: "#9a6240" }
        BoxShape { at: "0,372,-212"; size: "800,30,30"; round: 6; color: "#9a6240" }
    }
    Part {  // a swinging light bulb
        position: "130,372,-40"
        eulerRotation.z: 5 * Math.sin(attic.age * 1.3)
        TubeShape { path: [[0, 0, 0], [0, -40, 0], [0, -80, 0]]; radii: [2]; color: Look.ink; outlined: false }
        TurnedShape { profile: [[8, -74], [14, -84], [1, -86]]; color: "#9a6240" }
        BallShape { at: "0,-100,0"; size: "34,38,34"; color: Look.gold; glow: 1 }
    }
    Part {  // marks on the wall that measure how a child grows
        outlined: false
        BoxShape { at: "-150,110,-227"; size: "5,190,3"; round: 1; color: Look.ink }
        BoxShape { at: "-142,90,-227"; size: "20,4,3"; round: 1; color: Look.dozavi }
        BoxShape { at: "-142,128,-227"; size: "20,4,3"; round: 1; color: Look.dozavi }
        BoxShape { at: "-142,180,-227"; size: "20,4,3"; round: 1; color: Look.zivor }
    }
}
