import Orvanta

// A rock in the shape of a skull.
Landmark {
    component Bone: BallShape { color: "#fff0dc" }
    component Hollow: BallShape { color: "#7a4f86" }

    Bone { at: "-400,500,-3900"; size: "1900,1750,900" }
    BoxShape { at: "-400,-420,-3750"; size: "1150,900,600"; round: 160; color: "#f7e2cc" }
    Hollow { at: "-790,380,-3480"; size: "480,520,200" }
    Hollow { at: "-10,380,-3480"; size: "480,520,200" }
    BallShape { at: "-770,350,-3370"; size: "130,130,60"; color: "#ffb04a"; glow: 1 }
    BallShape { at: "-30,350,-3370"; size: "130,130,60"; color: "#ffb04a"; glow: 1 }
    PlateShape { at: "-400,0,-3420"; size: "100,100,60"; smooth: false; outline: [[0,150],[-110,-70],[110,-70]]; color: "#7a4f86" }
    BoxShape { at: "-400,-420,-3440"; size: "60,420,40"; round: 0; color: "#7a4f86" }
    BoxShape { at: "-640,-420,-3440"; size: "50,360,40"; round: 0; color: "#7a4f86" }
    BoxShape { at: "-160,-420,-3440"; size: "50,360,40"; round: 0; color: "#7a4f86" }
}
