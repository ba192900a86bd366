import Orvanta

// A wing that points back and up from its root.
PlateShape {
    at: "-40,16,0"
    size: "0,0,9"
    round: 2
    smooth: false
    outline: [[42,-18],[42,-2],[32,14],[10,32],[-42,50],[-32,32],[-52,24],[-34,12],[-44,-2],[-12,-14]]
    color: "#fffaf0"
    glow: 0.5
}
