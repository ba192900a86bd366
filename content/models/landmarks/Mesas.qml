import Orvanta

// Layered table mountains, and a natural arch.
Landmark {
    component Rock: BoxShape { round: 60; color: "#f08f62" }
    component Layer: BoxShape { round: 30; color: "#ffc48a" }

    Rock { at: "-1900,-200,-3800"; size: "1300,2300,600"; taper: 0.8 }
    Layer { at: "-1900,560,-3770"; size: "1140,170,600" }
    Layer { at: "-1900,60,-3770"; size: "1230,110,600" }
    Rock { at: "-500,-200,-3600"; size: "420,1700,400"; taper: 0.8 }
    Rock { at: "600,-200,-3600"; size: "460,1700,400"; taper: 0.8 }
    Rock { at: "50,760,-3600"; size: "1620,420,400"; color: "#e27f5c" }
    Layer { at: "50,1000,-3600"; size: "1500,110,380" }
    Rock { at: "2200,-400,-3900"; size: "1000,2300,600"; taper: 0.75 }
    Layer { at: "2200,330,-3870"; size: "880,150,600" }
}
