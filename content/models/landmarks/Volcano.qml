import Orvanta

// A smoking volcano with visible lava.
Landmark {
    component Smoke: BallShape { color: "#e8b8c4"; glow: 0.5 }
    component Lava: BoxShape { round: 30; color: "#ff8a4a"; glow: 0.9 }

    TurnedShape { at: "-300,-1500,-4200"; profile: [[2,2700],[300,2730],[380,2640],[800,1800],[1500,700],[2300,-200]]; color: "#a8688f" }
    BallShape { at: "-300,1210,-4150"; size: "640,150,400"; color: "#ff9a4a"; glow: 0.9 }
    Lava { at: "-390,990,-3790"; size: "110,460,60"; turn: "-24,0,-4" }
    Lava { at: "-130,890,-3760"; size: "90,620,60"; turn: "-26,0,8" }
    Smoke { at: "-200,1600,-4300"; size: "620,440,300" }
    Smoke { at: "120,1960,-4350"; size: "900,560,300" }
    Smoke { at: "700,2260,-4400"; size: "1000,460,300" }
}
