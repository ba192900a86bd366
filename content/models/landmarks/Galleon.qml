import Orvanta

// A galleon under sail, stranded on the hills.
Landmark {
    component Mast: BoxShape { size: "70,2100,70"; round: 0; color: "#a0604f" }
    component Sail: BoxShape { round: 80; color: "#fff3dc"; taper: 0.75 }

    PlateShape { at: "-400,-300,-3600"; size: "100,100,500"; smooth: false; color: "#c47a54"; outline: [[-1200,420],[-1000,-260],[-700,-420],[700,-420],[1350,380],[700,200],[-650,200]] }
    BoxShape { at: "-430,-170,-3330"; size: "1900,70,30"; round: 0; color: "#ffd23f" }
    Mast { at: "-1050,700,-3650" }
    Mast { at: "-250,850,-3650" }
    Mast { at: "480,600,-3650" }
    Sail { at: "-1050,420,-3560"; size: "700,560,120" }
    Sail { at: "-1050,1050,-3560"; size: "520,480,120" }
    Sail { at: "-250,480,-3560"; size: "800,640,120" }
    Sail { at: "-250,1190,-3560"; size: "600,560,120" }
    Sail { at: "480,420,-3560"; size: "640,560,120" }
    Sail { at: "480,1020,-3560"; size: "460,420,120" }
    PlateShape { at: "-130,1840,-3640"; size: "100,100,30"; smooth: false; color: "#f0605c"; outline: [[-90,120],[-90,-120],[330,0]] }
}
