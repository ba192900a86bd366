import Orvanta

// A windmill with large sails.
Landmark {
    component Sail: BoxShape { size: "230,1000,30"; round: 0; color: "#fff3dc" }
    component Spar: BoxShape { size: "60,2300,40"; round: 0; color: "#b0705f" }

    DomeShape { at: "-400,-1500,-3700"; size: "2600,1900,700"; color: "#8fd69a" }
    TurnedShape { at: "-400,0,-3700"; profile: [[270,640],[300,560],[430,-700]]; smooth: false; color: "#ffcf7a" }
    TurnedShape { at: "-400,0,-3700"; profile: [[2,1050],[170,960],[310,640],[2,600]]; smooth: false; color: "#e0605c" }
    BoxShape { at: "-400,-330,-3290"; size: "190,340,40"; round: 20; color: "#a0604f" }
    BoxShape { at: "-400,230,-3360"; size: "130,160,40"; round: 20; color: "#7f6fb8" }
    Sail { at: "109,1271,-3290"; turn: "0,0,-32" }
    Sail { at: "371,141,-3290"; turn: "0,0,-122" }
    Sail { at: "-759,-121,-3290"; turn: "0,0,-212" }
    Sail { at: "-1021,1009,-3290"; turn: "0,0,-302" }
    Spar { at: "-400,640,-3260"; turn: "0,0,-25" }
    Spar { at: "-400,640,-3260"; turn: "0,0,65" }
    BallShape { at: "-400,640,-3220"; size: "170,170,120"; color: "#ffd23f" }
}
