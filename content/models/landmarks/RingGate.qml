import Orvanta

// A ring-shaped gate with lamps.
Landmark {
    component Ring: TurnedShape { at: "-400,420,-3700"; turn: "90,0,0"; smooth: false }
    component Lamp: BallShape { size: "190,190,120"; color: "#fff3a0"; glow: 1 }

    Ring { profile: [[1120,120],[1180,0],[1120,-120],[860,-120],[860,120],[1120,120]]; color: "#8f7fe0" }
    Ring { profile: [[930,150],[930,120],[850,120],[850,150],[930,150]]; color: "#8ff0f2"; glow: 0.8 }
    Ring { at: "-400,420,-3780"; profile: [[2,0],[870,0]]; color: "#ffb0dc"; glow: 0.6 }
    Ring { at: "-400,420,-3760"; profile: [[2,0],[560,0]]; color: "#ffd6ec"; glow: 0.7 }
    Lamp { at: "-400,1430,-3560" }
    Lamp { at: "-1280,920,-3560" }
    Lamp { at: "480,920,-3560" }
    BoxShape { at: "-400,-850,-3600"; size: "1700,500,500"; round: 60; color: "#7d74c9" }
}
