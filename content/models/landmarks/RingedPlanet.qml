import Orvanta

// A planet with rings, and a moon.
Landmark {
    DomeShape { at: "-400,950,-3900"; turn: "90,0,0"; size: "1500,500,1500"; color: "#ff9a8a"; glow: 0.55 }
    TurnedShape { at: "-400,950,-3900"; turn: "14,0,-18"; profile: [[1330,16],[1330,-16],[980,-16],[980,16],[1330,16]]; smooth: false; color: "#ffe08a"; glow: 0.75 }
    BallShape { at: "1700,1600,-4000"; size: "400,400,300"; color: "#9ff0e4"; glow: 0.7 }
}
