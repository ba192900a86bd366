import Orvanta

// A small ghost that looks to the right.
Part {
    TurnedShape { smooth: false; profile: [[1,34],[12,31],[22,20],[26,4],[28,-18],[18,-12],[10,-22],[1,-14]]; color: "#e9e4ff"; glow: 0.5 }
    SpotShape { at: "6,10,24"; reach: 6; color: Look.ink }
    SpotShape { at: "20,10,19"; reach: 5; color: Look.ink }
}
