import Orvanta

// A giant teapot.
Landmark {
    component Pot: TurnedShape { at: "-400,0,-3700" }

    Pot { profile: [[330,850],[620,650],[790,250],[740,-250],[480,-560],[2,-600]]; color: "#5fa8f0" }
    Pot { profile: [[2,1110],[170,1070],[330,930],[390,830],[2,820]]; color: "#fffaf0" }
    BallShape { at: "-400,1190,-3700"; size: "190,190,190"; color: "#ffd23f" }
    Pot { profile: [[770,430],[806,250],[800,90]]; color: "#fffaf0" }
    TubeShape { path: [[260,-50,-3650],[620,100,-3650],[780,520,-3650],[1000,780,-3650]]; radii: [190,150,110,90]; color: "#5fa8f0" }
    TubeShape { path: [[-980,650,-3650],[-1480,640,-3650],[-1560,180,-3650],[-1080,-130,-3650]]; radii: [80]; color: "#5fa8f0" }
    BallShape { at: "1130,1080,-3700"; size: "260,220,160"; color: "white"; glow: 0.7 }
    BallShape { at: "1290,1390,-3700"; size: "380,300,160"; color: "white"; glow: 0.7 }
}
