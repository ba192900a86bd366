import Orvanta

// A large satellite dish.
Landmark {
    BoxShape { at: "-400,-300,-3800"; size: "300,1700,300"; round: 0; taper: 0.6; color: "#9a8fe0" }
    BoxShape { at: "-400,-700,-3780"; size: "1100,700,500"; round: 60; color: "#8f86d6" }
    BoxShape { at: "-400,-340,-3760"; size: "1180,70,540"; round: 20; color: "#8ff0f2"; glow: 0.7 }
    TurnedShape { at: "-400,700,-3750"; turn: "62,0,-28"; profile: [[2,-160],[480,-70],[900,170],[1060,330],[1090,290],[900,80],[480,-170],[2,-260]]; color: "#fffaf4" }
    TurnedShape { at: "-400,700,-3750"; turn: "62,0,-28"; profile: [[2,600],[36,590],[36,-150]]; smooth: false; color: "#ff7fa8" }
    BallShape { at: "-160,1130,-3200"; size: "220,220,220"; color: "#ff7fa8"; glow: 0.6 }
}
