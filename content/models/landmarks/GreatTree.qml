import Orvanta

// A huge, old tree.
Landmark {
    component Root: TubeShape { radii: [150,110,60]; color: "#a86a5c" }
    component Crown: BallShape { color: "#4fae88" }

    TurnedShape { at: "-400,0,-3700"; profile: [[230,900],[240,300],[330,-200],[560,-700]]; color: "#b0705f" }
    Root { path: [[-500,300,-3650],[-950,600,-3650],[-1250,900,-3650]] }
    Root { path: [[-300,250,-3650],[150,500,-3650],[480,820,-3650]] }
    Crown { at: "-1300,1000,-3750"; size: "1200,800,500" }
    Crown { at: "520,950,-3750"; size: "1200,800,500" }
    Crown { at: "-400,1350,-3800"; size: "1700,1000,600"; color: "#6cc49a" }
    BallShape { at: "-1250,480,-3500"; size: "130,170,100"; color: "#ffcf5a"; glow: 1 }
    BallShape { at: "-850,560,-3500"; size: "110,150,100"; color: "#ff9a62"; glow: 1 }
    BallShape { at: "480,430,-3500"; size: "130,170,100"; color: "#ffcf5a"; glow: 1 }
    BallShape { at: "60,620,-3450"; size: "110,150,100"; color: "#ff9a62"; glow: 1 }
}
