import QtQuick

// Makes its target appear large and shrink to its normal size.
NumberAnimation {
    objectName: "Beat"
    property: "scale"
    from: 1.8
    to: 1
    duration: 320
    easing.type: Easing.OutBack
}
