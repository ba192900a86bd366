import Orvanta

// Three hot-air balloons.
Landmark {
    component Skin: TurnedShape { profile: [[2,520],[230,470],[430,280],[470,60],[370,-210],[170,-470],[110,-520]] }
    component Belt: TurnedShape { profile: [[452,230],[486,60],[452,-80]] }
    component Basket: BoxShape { size: "190,150,150"; round: 30; color: "#b0705f" }
    component Rope: BoxShape { size: "16,230,16"; round: 0; color: "#b0705f" }

    Skin { at: "-1300,850,-3700"; color: "#ff6f61" }
    Belt { at: "-1300,850,-3700"; color: "#ffe27a" }
    Rope { at: "-1375,220,-3700" }
    Rope { at: "-1225,220,-3700" }
    Basket { at: "-1300,50,-3700" }

    Skin { at: "200,1250,-4000"; color: "#ffc23f" }
    Belt { at: "200,1250,-4000"; color: "#5a8dee" }
    Rope { at: "125,620,-4000" }
    Rope { at: "275,620,-4000" }
    Basket { at: "200,450,-4000" }

    Skin { at: "2100,600,-3800"; color: "#a67be8" }
    Belt { at: "2100,600,-3800"; color: "#fffaf0" }
    Rope { at: "2025,-30,-3800" }
    Rope { at: "2175,-30,-3800" }
    Basket { at: "2100,-200,-3800" }
}
