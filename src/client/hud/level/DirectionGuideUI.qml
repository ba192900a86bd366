import QtQuick
import Orvanta

ScreenFrame {
    Item {
        id: arrows
        objectName: "_image"
        property bool shown: false
        property real forward: 1
        property real step: 0  // the position of the light that runs along the arrows

        visible: opacity > 0
        opacity: shown ? 1 : 0
        transform: Scale { xScale: arrows.forward }
        Behavior on opacity { NumberAnimation { duration: Look.screen } }
        NumberAnimation on step { running: arrows.visible; loops: Animation.Infinite; from: -1; to: 4; duration: 600 }

        Repeater {
            model: 3
            Picture {
                required property int index
                x: index * 84
                y: -70
                width: 120
                height: 140
                source: Qt.resolvedUrl("../icons/chevron.svg")
                scale: 0.75 + 0.4 * Math.max(0, 1 - Math.abs(arrows.step - index))
            }
        }
    }
}
