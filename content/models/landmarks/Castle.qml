import Orvanta

// A castle of building blocks.
Landmark {
    BoxShape { at: "-900,-400,-3600"; size: "420,2500,400"; round: 40; color: "#ffb057" }
    BoxShape { at: "-400,-650,-3650"; size: "700,1900,400"; round: 40; color: "#ff8f70" }
    BoxShape { at: "100,-500,-3600"; size: "380,2300,400"; round: 40; color: "#ffb057" }
    TurnedShape { at: "-900,850,-3600"; profile: [[2,620],[120,380],[280,20],[270,-20],[2,-20]]; smooth: false; color: "#5a8dee" }
    TurnedShape { at: "100,650,-3600"; profile: [[2,560],[120,340],[260,20],[250,-20],[2,-20]]; smooth: false; color: "#5a8dee" }
    BallShape { at: "-900,1490,-3600"; size: "110,110,110"; color: "#ffd23f" }
    BallShape { at: "100,1230,-3600"; size: "110,110,110"; color: "#ffd23f" }
}
