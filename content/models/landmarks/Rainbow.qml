import Orvanta

// From one end of the meadow to the other, with a cloud at each.
Landmark {
    component Arc: TurnedShape { at: "-300,-500,-4100"; turn: "90,0,0"; smooth: false; glow: 0.45 }
    component Cloud: BallShape { color: "white"; glow: 0.75 }

    Arc { profile: [[2180,0],[2350,0]]; color: "#ff7f86" }
    Arc { profile: [[2010,0],[2180,0]]; color: "#ffc05f" }
    Arc { profile: [[1840,0],[2010,0]]; color: "#fff08a" }
    Arc { profile: [[1670,0],[1840,0]]; color: "#7fe08f" }
    Arc { profile: [[1500,0],[1670,0]]; color: "#7fa8ff" }
    Cloud { at: "-2300,-100,-3900"; size: "1100,600,400" }
    Cloud { at: "-1850,-250,-3850"; size: "900,420,400" }
    Cloud { at: "1500,-200,-3900"; size: "1000,500,400" }
    Cloud { at: "1950,-50,-3900"; size: "900,620,400" }
}
