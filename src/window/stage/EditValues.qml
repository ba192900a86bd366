import QtQuick

// What a theme makes of the finished picture, in its Backdrop: `editValues: [EditValues { bloom: true }]`. All of it is off, or
// 0, unless it says so.
QtObject {
    property int quality: 1  // a StageQuality, at least 1: from there on, unless others are for a better one

    property bool blur: false
    property real blurAmount: 1  // points

    property bool bloom: false  // what is bright shines over its edges
    property color bloomColor: "white"
    property real bloomAmount: 0.4
    property real bloomDiffuse: 1      // how far
    property real bloomThreshold: 0.9  // how bright it has to be,
    property real bloomSoftness: 0.1   // and how much brighter to shine fully

    property url sourceLut  // 16 squares of 16 points side by side: blue from the left to the right, red and green in each
    property real lutAmount: 0

    property color color: "white"
    property real contrast: 0  // -1 is grey, 1 is twice as much; so are the next ones
    property real brightness: 0
    property real saturation: 0
    property real exposure: 0
    property real gamma: 0
    property real sharpness: 0

    property real offset: 0  // of red and blue, where the picture ends; in shares of it, as all below
    property real fishEyeDistortion: 0
    property real lensDistortion: 0
    property real glitchAmount: 0

    property color vignetteColor: "black"
    property real vignetteAmount: 0
    property real vignetteSoftness: 0.5
}
