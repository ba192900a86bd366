import Orvanta

// A tower with a small sun on top.
Landmark {
    BoxShape { at: "-500,-900,-3900"; size: "860,3500,500"; round: 60; color: "#ff9fc4" }
    BoxShape { at: "-500,800,-3880"; size: "1000,90,560"; round: 20; color: "#8ff0f2"; glow: 0.7 }
    BoxShape { at: "-500,530,-3880"; size: "930,60,560"; round: 20; color: "#8ff0f2"; glow: 0.7 }
    DomeShape { at: "-500,1270,-3900"; turn: "90,0,0"; size: "950,600,950"; color: "#ffe08a"; glow: 0.8 }
}
