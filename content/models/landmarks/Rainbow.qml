import Orvanta

// A rainbow with a cloud at each end.
Landmark {
    component Arc: PlateShape {
        property real reach

        at: "-300,-600,-3900"
        size: "100,100,20"
        round: 0
        smooth: false
        glow: 0.8
        outline: {
            const angles = Array.from({ length: 31 }, (_, i) => Math.PI * i / 30)
            const along = (radius) => angles.map(angle => [radius * Math.cos(angle), radius * Math.sin(angle)])
            return along(reach).concat(along(reach - 170).reverse())
        }
    }
    component Cloud: BallShape { color: "white"; glow: 0.75 }

    Arc { reach: 2350; color: "#ff5a6a" }
    Arc { reach: 2180; color: "#ffa43a" }
    Arc { reach: 2010; color: "#ffe95a" }
    Arc { reach: 1840; color: "#4fd87a" }
    Arc { reach: 1670; color: "#5a86ff" }
    Cloud { at: "-2300,-480,-3700"; size: "1100,600,400" }
    Cloud { at: "-1850,-580,-3650"; size: "900,420,400" }
    Cloud { at: "1500,-580,-3700"; size: "1000,500,400" }
    Cloud { at: "1950,-450,-3700"; size: "900,620,400" }
}
