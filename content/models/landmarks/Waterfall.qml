import Orvanta

// A waterfall on a cliff with a tree.
Landmark {
    component Cliff: BoxShape { round: 120; color: "#a87a9c" }
    component Water: BoxShape { round: 20; color: "#9fe8f4"; glow: 0.5 }
    component Spray: BallShape { color: "white"; glow: 0.6 }

    Cliff { at: "-1300,-100,-3800"; size: "1300,2700,600" }
    Cliff { at: "600,-250,-3800"; size: "1300,2500,600" }
    Cliff { at: "-350,-200,-3900"; size: "900,2300,500"; color: "#8f6590" }
    BoxShape { at: "-1300,1270,-3780"; size: "1380,170,640"; round: 60; color: "#6cc49a" }
    BoxShape { at: "600,1020,-3780"; size: "1380,170,640"; round: 60; color: "#6cc49a" }
    Water { at: "-350,120,-3600"; size: "620,1800,100" }
    BoxShape { at: "-480,150,-3540"; size: "70,1500,20"; round: 0; color: "white"; glow: 0.7 }
    BoxShape { at: "-200,60,-3540"; size: "50,1300,20"; round: 0; color: "white"; glow: 0.7 }
    Spray { at: "-650,-480,-3450"; size: "560,360,200" }
    Spray { at: "-100,-520,-3450"; size: "620,380,200" }
}
