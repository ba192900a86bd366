import QtQuick
import QtQuick3D
import Orvanta

// An island in the evening: temples with steps, palms, and a mountain that smokes.
Backdrop {
    sun: "#96745e"
    zenith: "#8a7fd6"
    horizon: "#ffd9ae"

    component Stone: BoxShape { round: 30; color: "#e89a86" }
    component FarStone: BoxShape { round: 40; color: "#f0ab94" }
    component Trunk: TubeShape { radii: [34, 26, 20]; color: "#b0705f" }
    component Leaf: BallShape { color: "#5fae94" }
    component Cloud: BallShape { color: "#ffe3c4"; glow: 0.6 }

    // the sea, for those who fall deep
    BoxShape { at: "0,-3300,-2700"; size: "8100,4000,100"; color: "#7cc0c4" }

    // near hills and palms
    DomeShape { at: "-2600,-1500,-1900"; size: "3600,1950,1200"; color: "#86c9a0" }
    DomeShape { at: "400,-1600,-2100"; size: "3200,2050,1200"; color: "#78bf9c" }
    DomeShape { at: "2950,-1500,-1800"; size: "3300,1850,1200"; color: "#86c9a0" }
    Trunk { path: [[-3000,-600,-1700],[-2960,-300,-1700],[-2860,-30,-1700]] }
    Leaf { at: "-3030,-30,-1700"; size: "360,110,200"; turn: "0,0,24" }
    Leaf { at: "-2690,-40,-1700"; size: "360,110,200"; turn: "0,0,-28" }
    Leaf { at: "-2850,60,-1690"; size: "130,230,160"; color: "#74c0a0" }
    Trunk { path: [[900,-620,-1750],[880,-300,-1750],[800,20,-1750]] }
    Leaf { at: "630,10,-1750"; size: "380,110,200"; turn: "0,0,26" }
    Leaf { at: "980,20,-1750"; size: "360,110,200"; turn: "0,0,-22" }
    Leaf { at: "810,110,-1740"; size: "130,240,160"; color: "#74c0a0" }
    Trunk { path: [[2500,-620,-1700],[2530,-400,-1700],[2600,-190,-1700]] }
    Leaf { at: "2440,-190,-1700"; size: "320,100,190"; turn: "0,0,24" }
    Leaf { at: "2760,-200,-1700"; size: "320,100,190"; turn: "0,0,-28" }
    Leaf { at: "2610,-110,-1690"; size: "120,200,150"; color: "#74c0a0" }

    // a temple with steps
    Stone { at: "-900,-700,-3500"; size: "2100,1300,500" }
    Stone { at: "-900,160,-3520"; size: "1600,500,450" }
    Stone { at: "-900,600,-3540"; size: "1150,480,400" }
    Stone { at: "-900,1030,-3560"; size: "700,480,350" }
    BoxShape { at: "-900,940,-3370"; size: "190,300,40"; round: 20; color: "#8a5f8a" }
    BoxShape { at: "-900,60,-3230"; size: "330,1900,60"; round: 20; color: "#f7bfa0" }
    BallShape { at: "-900,1390,-3540"; size: "230,230,200"; color: "#ffe08a"; glow: 0.7 }

    // a smaller one, farther away
    FarStone { at: "1800,-500,-4300"; size: "1500,1500,500" }
    FarStone { at: "1800,470,-4320"; size: "1050,500,450" }
    FarStone { at: "1800,880,-4340"; size: "600,460,400" }

    // the mountain and its smoke
    TurnedShape { at: "3500,-1500,-5600"; profile: [[2,3700],[340,3720],[420,3600],[900,2300],[1900,600],[2600,-200]]; color: "#c08bb0" }
    BallShape { at: "3500,2190,-5500"; size: "640,150,300"; color: "#ff9a62"; glow: 0.7 }
    Cloud { at: "3650,2620,-5700"; size: "620,440,400"; color: "#f2c6cc" }
    Cloud { at: "3980,3050,-5800"; size: "900,560,400"; color: "#f2c6cc" }
    DomeShape { at: "-3100,-2000,-4800"; size: "4600,3300,1500"; color: "#b79ac4" }
    DomeShape { at: "600,-2300,-6800"; size: "5600,5000,1500"; color: "#d3a8c4" }

    Cloud { at: "-2700,2200,-5400"; size: "1300,260,400" }
    Cloud { at: "-2200,2300,-5450"; size: "800,330,400" }
    Cloud { at: "800,2800,-5600"; size: "1400,280,400" }
}
