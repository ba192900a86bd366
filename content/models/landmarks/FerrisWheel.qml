import QtQuick
import Orvanta

// A Ferris wheel with eight cabins.
Landmark {
    component Rim: TurnedShape { turn: "90,0,0"; smooth: false; color: "#ff7fa8"; glow: 0.4 }
    component Spoke: BoxShape { at: "-400,450,-3650"; size: "36,2000,36"; round: 0; color: "#fffaf0" }
    component Cabin: BoxShape { size: "290,260,200"; round: 60; glow: 0.5 }

    Rim { at: "-400,450,-3650"; profile: [[1060,30],[1060,-30],[940,-30],[940,30],[1060,30]] }
    Rim { at: "-400,450,-3650"; profile: [[560,24],[560,-24],[510,-24],[510,24],[560,24]]; color: "#ffd23f" }
    Spoke { }
    Spoke { turn: "0,0,45" }
    Spoke { turn: "0,0,90" }
    Spoke { turn: "0,0,135" }
    BoxShape { at: "-800,-450,-3500"; size: "90,2000,60"; turn: "0,0,-23"; round: 0; color: "#6f7fe0" }
    BoxShape { at: "0,-450,-3500"; size: "90,2000,60"; turn: "0,0,23"; round: 0; color: "#6f7fe0" }
    BallShape { at: "-400,450,-3480"; size: "220,220,120"; color: "#ffd23f" }
    Cabin { at: "-400,1370,-3600"; color: "#ffc23f" }
    Cabin { at: "307,1077,-3600"; color: "#5a8dee" }
    Cabin { at: "600,370,-3600"; color: "#ff6f61" }
    Cabin { at: "307,-337,-3600"; color: "#59c08f" }
    Cabin { at: "-400,-630,-3600"; color: "#ffc23f" }
    Cabin { at: "-1107,-337,-3600"; color: "#5a8dee" }
    Cabin { at: "-1400,370,-3600"; color: "#ff6f61" }
    Cabin { at: "-1107,1077,-3600"; color: "#59c08f" }
}
