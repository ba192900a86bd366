import Orvanta

// A red and white lighthouse on a rock, with its lamp lit.
Landmark {
    component Band: TurnedShape { smooth: false; color: "#fffaf0" }

    DomeShape { at: "-400,-1300,-3600"; size: "1900,1700,700"; color: "#a58fa8" }
    Band { at: "-400,0,-3600"; profile: [[288,0],[320,-560]]; color: "#f0605c" }
    Band { at: "-400,0,-3600"; profile: [[256,420],[288,0]] }
    Band { at: "-400,0,-3600"; profile: [[226,820],[256,420]]; color: "#f0605c" }
    Band { at: "-400,0,-3600"; profile: [[200,1180],[226,820]] }
    Band { at: "-400,0,-3600"; profile: [[2,1250],[300,1250],[300,1170],[190,1170]]; color: "#5a6fb8" }
    BoxShape { at: "-400,1380,-3600"; size: "260,260,260"; round: 60; color: "#ffe27a"; glow: 1 }
    Band { at: "-400,0,-3600"; profile: [[2,1800],[60,1700],[250,1510],[2,1500]]; color: "#f0605c" }
    BoxShape { at: "-400,-300,-3270"; size: "150,260,40"; round: 20; color: "#5a6fb8" }
}
