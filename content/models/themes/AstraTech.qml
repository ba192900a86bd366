import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A town of machines, with glowing towers and huge wheels.
Backdrop {
    id: backdrop
    grass: "#b0a8ee"
    editValues: [EditValues { quality: 2; bloom: true; bloomColor: "#8ff3ff"; bloomAmount: 0.35; bloomThreshold: 0.95 }]  // makes bright lights glow

    component Tower: BoxShape { round: 60; color: "#8f86d6" }
    component Rim: BoxShape { round: 20; color: "#8ff0f2"; glow: 0.7 }
    component Far: BoxShape { round: 60; color: "#b3a4e0" }
    component Cloud: BallShape { color: "#ffd9ea"; glow: 0.6 }

    // the ground far below the track, which is visible when the camera follows a deep fall
    BoxShape { at: "0,-3300,-2700"; size: "8100,4000,100"; color: "#b9b4f2" }

    // near roofs
    DomeShape { at: "-2500,-1500,-1900"; size: "3600,1900,1200"; color: "#9c94e2" }
    DomeShape { at: "500,-1600,-2100"; size: "3400,2000,1200"; color: "#a49cea" }
    DomeShape { at: "3000,-1500,-1800"; size: "3200,1800,1200"; color: "#9c94e2" }

    Tower { at: "-2900,-300,-2600"; size: "620,2200,500" }
    Rim { at: "-2900,760,-2580"; size: "680,70,540" }
    Tower { at: "-1500,-500,-2700"; size: "480,1700,500" }
    Rim { at: "-1500,310,-2680"; size: "540,70,540" }
    Tower { at: "1100,-200,-2700"; size: "560,2500,500" }
    Rim { at: "1100,1010,-2680"; size: "620,70,540" }
    Rim { at: "1100,760,-2680"; size: "620,40,540" }
    Tower { at: "2700,-500,-2600"; size: "700,1800,500" }
    Rim { at: "2700,360,-2580"; size: "760,70,540" }

    FarHills {
        Far { at: "-3500,-200,-4400"; size: "900,4200,600" }
        Far { at: "-2100,-600,-4600"; size: "800,3400,600" }
        Far { at: "-500,-700,-4500"; size: "1000,3900,600" }
        Far { at: "1900,-500,-4600"; size: "900,3800,600" }
        Far { at: "3400,-300,-4400"; size: "700,4400,600" }
    }

    Cloud { at: "-1500,2500,-5600"; size: "1100,360,400" }
    Cloud { at: "-1000,2600,-5650"; size: "800,440,400" }
    Cloud { at: "2600,2900,-5500"; size: "1000,340,400" }
    Flock { age: backdrop.age; color: "#8f86d6" }
    Motes { of: backdrop; color: "#8ff3ff"; glow: 1 }
}
