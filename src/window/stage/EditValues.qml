import QtQuick

// Post-processing of the finished picture, in which all effects are off by default. A theme defines it in its
// Backdrop:
//
//     editValues: [EditValues { bloom: true }]
QtObject {
    // The lowest StageQuality, at least 1, for which these values are used. If a theme has several EditValues
    // for a quality, those with the highest number are used.
    property int quality: 1

    property bool blur: false
    property real blurAmount: 1

    property bool bloom: false  // bright parts of the picture glow beyond their edges
    property color bloomColor: "white"
    property real bloomAmount: 0.4
    property real bloomDiffuse: 1      // a factor for how far the glow reaches
    property real bloomThreshold: 0.9  // the brightness at which the glow begins
    property real bloomSoftness: 0.1   // how much brighter a part must be to glow fully

    // A picture that maps colours to other colours. It has 16 squares of 16 x 16 pixels side by side, one for
    // each level of blue. Red and green are the axes of each square.
    property url sourceLut
    property real lutAmount: 0

    property color color: "white"
    property real contrast: 0    // -1 makes the picture grey, 1 doubles the contrast
    property real brightness: 0  // is added to all colours: -1 makes the picture black, 1 white
    property real saturation: 0  // -1 removes all colours, 1 doubles the saturation
    property real exposure: 0    // each 1 doubles the brightness
    property real gamma: 0       // above 0, dark colours get brighter
    property real sharpness: 0

    property real offset: 0  // distance between red and blue at the picture's edges, as a share of its size
    property real fishEyeDistortion: 0
    property real lensDistortion: 0
    // Rows of the picture jump sideways, by up to half of this share of the picture's width.
    property real glitchAmount: 0

    property color vignetteColor: "black"
    property real vignetteAmount: 0
    property real vignetteSoftness: 0.5  // 1 fades from the corners to the middle, 0 only colours the corners
}
