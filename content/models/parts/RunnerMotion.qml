import Orvanta

// How runners move: what each clip does to the parts that all of them have. Angles in degrees: legs, arms and ears
// swing forward, the head up, the body ahead. `squash` makes flat and wide, below 0 tall and thin.
Motion {
    names: "lift lean squash tilt head ears armNear armFar legNear legFar"
    clips: ({
        Idle: { squash: [0, 0.035], armNear: [-8, -2], armFar: [-2, -8], ears: [0, 4], head: [0, 2] },
        Run: {
            legNear: [58, 8, -52, -30], legFar: [-52, -30, 58, 8],
            armNear: [-62, 5, 62, 5], armFar: [62, 5, -62, 5],
            lift: [0, 13, 0, 13], squash: [0.08, -0.07, 0.08, -0.07],
            lean: [13, 10, 13, 10], head: [6, 2, 6, 2], ears: [-34, -20, -34, -20]
        },
        Jump: {
            squash: [[0, -0.3], [0.35, -0.16], [1, -0.06]], lean: [[0, 4], [1, 10]],
            legNear: [[0, -20], [0.3, 70], [1, 62]], legFar: [[0, -40], [0.4, -46], [1, -30]],
            armNear: [[0, 60], [0.3, 165], [1, 140]], armFar: [[0, 30], [0.4, -50], [1, -60]],
            head: [[0, 10], [1, 4]], ears: [[0, -60], [1, -30]]
        },
        Fall: {
            squash: [-0.07, -0.04], lean: [-4, -2], legNear: [26, 10], legFar: [-30, -14],
            armNear: [150, 120], armFar: [112, 146], head: [-8, -6], ears: [52, 66]
        },
        Land: {
            squash: [[0, 0.34], [0.35, 0.16], [0.7, -0.08], [1, 0]], legNear: [[0, 34], [1, 0]],
            legFar: [[0, -34], [1, 0]], armNear: [[0, 64], [1, 0]], armFar: [[0, -64], [1, 0]],
            head: [[0, -12], [1, 0]], ears: [[0, 46], [0.4, -26], [1, 0]]
        },
        Turn: {
            lean: [[0, -8], [0.5, -24], [1, -10]], legNear: [[0, 40], [1, 52]], legFar: [[0, 10], [1, 22]],
            armNear: [[0, 30], [0.5, 80], [1, 40]], armFar: [[0, -30], [0.5, -70], [1, -30]],
            squash: [[0, 0.06], [0.5, 0.14], [1, 0.02]], ears: [[0, 0], [0.5, 54], [1, 20]]
        },
        WallSlide: {
            lean: [-10, -8], legNear: [58, 52], legFar: [18, 24], armNear: [150, 156], armFar: [100, 94],
            head: [-16, -12], ears: [40, 54], squash: [0.03, 0]
        },
        Swing: {
            tilt: [[0, 0], [1, 360]], squash: [[0, -0.1], [1, -0.1]], armNear: [[0, 176], [1, 176]],
            armFar: [[0, 168], [1, 168]], legNear: [[0, 30], [1, 30]], legFar: [[0, -18], [1, -18]],
            ears: [[0, -30], [1, -30]]
        },
        Hit: {
            lean: [[0, 0], [0.2, -38], [0.7, -24], [1, 0]], squash: [[0, 0.24], [0.3, -0.08], [1, 0]],
            legNear: [[0, 20], [0.3, 66], [1, 0]], legFar: [[0, 0], [0.3, 42], [1, 0]],
            armNear: [[0, 60], [0.3, 130], [1, 0]], armFar: [[0, 40], [0.3, 110], [1, 0]],
            head: [[0, -20], [0.4, 22], [1, 0]], ears: [[0, 60], [0.5, -30], [1, 0]]
        }
    })
}
