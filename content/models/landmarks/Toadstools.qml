import Orvanta

// Toadstools that are higher than trees and have windows.
Landmark {
    component Stem: TurnedShape { profile: [[190,600],[210,100],[330,-1100]]; color: "#fff0dc" }
    component Cap: TurnedShape { profile: [[2,560],[440,460],[800,170],[860,-80],[740,-130],[2,-50]] }
    component Dot: BallShape { size: "250,220,80"; color: "#fffaf0" }

    Stem { at: "-900,300,-3700" }
    Cap { at: "-900,850,-3700"; color: "#f0605c" }
    Dot { at: "-1040,1180,-3130" }
    Dot { at: "-520,1000,-3060" }
    Dot { at: "-1400,950,-3120" }
    BoxShape { at: "-900,20,-3440"; size: "150,260,60"; round: 40; color: "#a0604f" }

    Stem { at: "560,-200,-3500" }
    Cap { at: "560,300,-3500"; color: "#ffab4f" }
    Dot { at: "440,620,-2930" }
    Dot { at: "960,430,-2900" }
    Dot { at: "90,390,-2920" }
    BoxShape { at: "560,-130,-3240"; size: "130,130,60"; round: 40; color: "#ffe27a"; glow: 1 }
}
