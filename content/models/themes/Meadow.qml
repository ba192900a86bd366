import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Hills in the morning. Each row of hills is paler than the one in front of it, so that the track stands out.
Backdrop {
    id: backdrop
    grass: "#8fd89a"

    component Tree: BallShape { color: "#6cc58c" }
    component Cloud: BallShape { color: "white"; glow: 0.75 }

    // the valley far below the track, which is visible when the camera follows a deep fall
    BoxShape { at: "0,-3300,-2700"; size: "8100,4000,100"; color: "#b4e6a0" }

    // near hills and trees
    DomeShape { at: "-2600,-1500,-1900"; size: "3600,2000,1200"; color: "#a9e29a" }
    DomeShape { at: "300,-1600,-2100"; size: "3000,2100,1200"; color: "#9cdc98" }
    DomeShape { at: "2900,-1480,-1800"; size: "3400,1900,1200"; color: "#a9e29a" }
    BoxShape { at: "-2900,-380,-1700"; size: "60,300,60"; round: 20; color: "#c98a5e" }
    Tree { at: "-2900,-120,-1700"; size: "420,380,380" }
    Tree { at: "-2780,40,-1690"; size: "280,260,260"; color: "#82d29a" }
    BoxShape { at: "-2250,-430,-1650"; size: "50,220,50"; round: 20; color: "#c98a5e" }
    TurnedShape { at: "-2250,-330,-1650"; profile: [[2,420],[60,300],[130,80],[150,10],[90,-20],[2,-20]]; color: "#5cb99a" }
    BoxShape { at: "700,-480,-1750"; size: "60,260,60"; round: 20; color: "#c98a5e" }
    Tree { at: "700,-220,-1750"; size: "400,420,380" }
    BoxShape { at: "2700,-420,-1650"; size: "50,220,50"; round: 20; color: "#c98a5e" }
    TurnedShape { at: "2700,-320,-1650"; profile: [[2,460],[60,330],[140,80],[160,10],[90,-20],[2,-20]]; color: "#5cb99a" }
    TurnedShape { at: "3000,-360,-1750"; profile: [[2,330],[50,230],[110,60],[120,10],[70,-20],[2,-20]]; color: "#6cc5a2" }

    FarHills {
        DomeShape { at: "-3300,-1900,-4300"; size: "4200,3400,1500"; color: "#7fd0a0" }
        DomeShape { at: "-300,-2200,-4600"; size: "5000,3500,1500"; color: "#86d49a" }
        DomeShape { at: "2700,-1800,-4400"; size: "4400,3500,1500"; color: "#7fd0a0" }
        DomeShape { at: "-1600,-2300,-7000"; size: "6000,6200,1500"; color: "#7cc4d8" }
        DomeShape { at: "2400,-2500,-7000"; size: "5400,6000,1500"; color: "#7cc4d8" }
    }

    // clouds
    Cloud { at: "-3000,1900,-5200"; size: "900,420,400" }
    Cloud { at: "-2600,2020,-5250"; size: "700,520,400" }
    Cloud { at: "-2200,1880,-5200"; size: "700,360,400" }
    Cloud { at: "1500,2500,-5600"; size: "1000,440,400" }
    Cloud { at: "1950,2620,-5600"; size: "760,540,400" }
    Cloud { at: "3300,1500,-5000"; size: "760,330,400" }
    Cloud { at: "3650,1580,-5050"; size: "560,420,400" }
    Flock { age: backdrop.age; color: "#5a7f9e" }
    Motes { of: backdrop; color: "#fffbe0"; glow: 0.4 }
}
