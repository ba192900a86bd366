import Orvanta

// Steaming cooling towers.
Landmark {
    component Tower: TurnedShape { profile: [[400,900],[340,500],[400,0],[560,-900]]; color: "#ff9fb0" }
    component Band: TurnedShape { profile: [[420,900],[385,720],[360,640]]; color: "#fffaf4" }
    component Steam: BallShape { color: "white"; glow: 0.7 }

    Tower { at: "-1150,200,-3800" }
    Band { at: "-1150,200,-3780" }
    Steam { at: "-1100,1320,-3800"; size: "760,460,300" }
    Steam { at: "-750,1680,-3850"; size: "980,560,300" }
    Tower { at: "250,0,-3600"; color: "#ffb98a" }
    Band { at: "250,0,-3580" }
    Steam { at: "300,1120,-3600"; size: "760,460,300" }
    Steam { at: "650,1480,-3650"; size: "900,520,300" }
}
