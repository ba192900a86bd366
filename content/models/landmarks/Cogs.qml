import QtQuick
import Orvanta

// Cogwheels as large as houses.
Landmark {
    component Cog: TurnedShape { turn: "90,0,0"; smooth: false }
    component Teeth: BoxShape { round: 0 }

    Teeth { at: "-1000,450,-3720"; size: "2250,300,200"; color: "#ffab5f" }
    Teeth { at: "-1000,450,-3720"; size: "2250,300,200"; turn: "0,0,45"; color: "#ffab5f" }
    Teeth { at: "-1000,450,-3720"; size: "2250,300,200"; turn: "0,0,90"; color: "#ffab5f" }
    Teeth { at: "-1000,450,-3720"; size: "2250,300,200"; turn: "0,0,135"; color: "#ffab5f" }
    Cog { at: "-1000,450,-3700"; profile: [[420,140],[900,140],[920,100],[920,0]]; color: "#ffc27a" }
    Cog { at: "-1000,450,-3560"; profile: [[200,60],[420,60],[450,0]]; color: "#f08a6f" }
    Teeth { at: "800,950,-3820"; size: "1500,230,200"; turn: "0,0,22"; color: "#4fc4c9" }
    Teeth { at: "800,950,-3820"; size: "1500,230,200"; turn: "0,0,82"; color: "#4fc4c9" }
    Teeth { at: "800,950,-3820"; size: "1500,230,200"; turn: "0,0,142"; color: "#4fc4c9" }
    Cog { at: "800,950,-3800"; profile: [[2,140],[590,140],[610,100],[610,0]]; color: "#7fe0de" }
    Cog { at: "800,950,-3660"; profile: [[2,60],[260,60],[290,0]]; color: "#6f7fe0" }
}
