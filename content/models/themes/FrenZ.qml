import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// An island with palms.
Backdrop {
    id: backdrop
    grass: "#8fcaa8"

    component Trunk: TubeShape { radii: [34, 26, 20]; color: "#b0705f" }
    component Leaf: BallShape { color: "#5fae94" }
    component Cloud: BallShape { color: "#ffe3c4"; glow: 0.6 }

    // the sea far below the track, which is visible when the camera follows a deep fall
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

    FarHills {
        DomeShape { at: "-3100,-2000,-4800"; size: "4600,3300,1500"; color: "#b79ac4" }
        DomeShape { at: "600,-2300,-6800"; size: "5600,5000,1500"; color: "#d3a8c4" }
    }

    Cloud { at: "-2700,2200,-5400"; size: "1300,260,400" }
    Cloud { at: "-2200,2300,-5450"; size: "800,330,400" }
    Cloud { at: "800,2800,-5600"; size: "1400,280,400" }
    Flock { age: backdrop.age; color: "#b07f9e" }
    Motes { of: backdrop; color: "#ffd23f"; glow: 0.8 }
}
