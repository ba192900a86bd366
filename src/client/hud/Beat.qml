import QtQuick

// Something comes with a bang.
NumberAnimation {
    objectName: "Beat"
    property: "scale"
    from: 1.8
    to: 1
    duration: 320
    easing.type: Easing.OutBack
}
