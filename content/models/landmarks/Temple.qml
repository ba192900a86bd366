import Orvanta

// A stepped temple with a golden ball on top, and a smaller temple farther away.
Landmark {
    component Stone: BoxShape { round: 30; color: "#e89a86" }
    component FarStone: BoxShape { round: 40; color: "#f0ab94" }

    Stone { at: "-900,-700,-3500"; size: "2100,1300,500" }
    Stone { at: "-900,160,-3520"; size: "1600,500,450" }
    Stone { at: "-900,600,-3540"; size: "1150,480,400" }
    Stone { at: "-900,1030,-3560"; size: "700,480,350" }
    BoxShape { at: "-900,940,-3370"; size: "190,300,40"; round: 20; color: "#8a5f8a" }
    BoxShape { at: "-900,60,-3230"; size: "330,1900,60"; round: 20; color: "#f7bfa0" }
    BallShape { at: "-900,1390,-3540"; size: "230,230,200"; color: "#ffe08a"; glow: 0.7 }

    FarStone { at: "1800,-500,-4300"; size: "1500,1500,500" }
    FarStone { at: "1800,470,-4320"; size: "1050,500,450" }
    FarStone { at: "1800,880,-4340"; size: "600,460,400" }
}
