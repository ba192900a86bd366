import Orvanta

// A large clock.
Landmark {
    component Disc: TurnedShape { turn: "90,0,0"; smooth: false }
    component Mark: BoxShape { size: "50,150,30"; round: 0; color: "#6a5fc0" }

    BoxShape { at: "-400,-500,-3700"; size: "1150,3400,600"; round: 60; color: "#e08fc0" }
    TurnedShape { at: "-400,1200,-3700"; profile: [[2,720],[680,0],[2,-20]]; smooth: false; color: "#6f7fe0" }
    Disc { at: "-400,520,-3380"; profile: [[2,60],[690,60],[720,0]]; color: "#ffd23f" }
    Disc { at: "-400,520,-3310"; profile: [[2,30],[590,30],[600,0]]; color: "#fffaf0"; glow: 0.6 }
    Mark { at: "-400,1000,-3260" }
    Mark { at: "-400,40,-3260" }
    Mark { at: "80,520,-3260"; turn: "0,0,90" }
    Mark { at: "-880,520,-3260"; turn: "0,0,90" }
    BoxShape { at: "-300,640,-3240"; size: "80,330,30"; turn: "0,0,-40"; round: 0; color: "#4f459c" }
    BoxShape { at: "-510,690,-3240"; size: "60,430,30"; turn: "0,0,33"; round: 0; color: "#4f459c" }
    BallShape { at: "-400,520,-3220"; size: "130,130,50"; color: "#ff6f8a" }
}
