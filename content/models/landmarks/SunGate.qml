import Orvanta

// Two pillars, and a golden disc between them.
Landmark {
    component Stone: BoxShape { round: 30; color: "#c98fb0" }
    component Ray: BoxShape { at: "-400,560,-3720"; size: "90,1650,60"; round: 0; color: "#ffc23f"; glow: 0.5 }

    Stone { at: "-1450,200,-3600"; size: "460,2300,450"; taper: 0.8 }
    Stone { at: "650,200,-3600"; size: "460,2300,450"; taper: 0.8 }
    Stone { at: "-400,1480,-3600"; size: "2900,300,450"; color: "#b87aa4" }
    Stone { at: "-400,1720,-3600"; size: "2200,200,400" }
    Ray { }
    Ray { turn: "0,0,45" }
    Ray { turn: "0,0,90" }
    Ray { turn: "0,0,135" }
    TurnedShape { at: "-400,560,-3650"; turn: "90,0,0"; profile: [[2,60],[560,60],[620,0]]; smooth: false; color: "#ffe07a"; glow: 0.7 }
    TurnedShape { at: "-400,560,-3560"; turn: "90,0,0"; profile: [[2,40],[330,40],[360,0]]; smooth: false; color: "#ff9a62"; glow: 0.5 }
}
