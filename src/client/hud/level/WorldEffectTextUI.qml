import QtQuick
import Orvanta

Item {
    id: label
    property real duration: 1000

    BigLabel { id: words; objectName: "_text"; x: -width / 2; y: -height / 2; size: 56 }

    SequentialAnimation {
        id: fade
        objectName: "Fade"
        PropertyAction { target: words; property: "opacity"; value: 1 }
        ParallelAnimation {
            NumberAnimation { target: words; property: "scale"; from: 0.3; to: 1; duration: 250; easing.type: Easing.OutBack }
            NumberAnimation { target: words; property: "y"; from: 0; to: -110; duration: 250; easing.type: Easing.OutCubic }
            SequentialAnimation {
                PauseAnimation { duration: label.duration * 0.6 }
                NumberAnimation { target: words; property: "opacity"; to: 0; duration: label.duration * 0.4 }
            }
        }
        ScriptAction { script: label.Game.call("Faded") }
    }
}
