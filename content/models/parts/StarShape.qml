import Orvanta

// A star that faces the viewer.
PlateShape {
    property int points: 5
    property real reach: 50
    property real waist: 0.45  // distance of the inner corners from the middle, as a share of `reach`

    size: "0,0,10"
    round: 3
    smooth: false
    outline: Array.from({ length: 2 * points }, (_, corner) => {
        const angle = Math.PI * (0.5 + corner / points), far = corner % 2 ? reach * waist : reach
        return [far * Math.cos(angle), far * Math.sin(angle)]
    })
}
