import Orvanta

// A toy rocket at its launch tower.
Landmark {
    component Body: TurnedShape { at: "-400,0,-3600" }
    component Fin: PlateShape { size: "100,100,60"; smooth: false; color: "#ff6f61" }

    Body { profile: [[2,1750],[110,1610],[250,1270],[262,1220]]; color: "#ff6f61" }
    Body { profile: [[262,1220],[360,700],[370,200],[300,-300],[230,-480]]; color: "#fffaf0" }
    Body { profile: [[230,-480],[290,-620],[2,-620]]; smooth: false; color: "#6f7fb8" }
    BallShape { at: "-400,800,-3270"; size: "300,300,100"; color: "#5a8dee" }
    BallShape { at: "-400,800,-3230"; size: "200,200,90"; color: "#bfeaff" }
    Fin { at: "-740,-340,-3560"; outline: [[80,420],[-180,-60],[-200,-420],[90,-120]] }
    Fin { at: "-60,-340,-3560"; outline: [[-80,420],[-90,-120],[200,-420],[180,-60]] }
    // the launch tower
    BoxShape { at: "320,150,-3750"; size: "170,2100,170"; round: 0; color: "#ffc23f" }
    BoxShape { at: "100,900,-3700"; size: "440,90,90"; round: 0; color: "#ffc23f" }
    BoxShape { at: "100,250,-3700"; size: "440,90,90"; round: 0; color: "#ffc23f" }
}
