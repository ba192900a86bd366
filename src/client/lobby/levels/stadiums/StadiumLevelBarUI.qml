import QtQuick
import Orvanta

Item {
    id: bar
    property real sectorWidth: 180
    property real sectorMargin: 140
    property real elementWidth: 80
    width: 6 * sectorWidth
    height: 150

    ProgressBar { objectName: "_progressBar"; width: parent.width; y: parent.height - 60 }
    Repeater {
        model: 5
        Rectangle {
            objectName: "_levels"
            property alias text: number.text
            property bool reached: false
            x: (index + 1) * bar.sectorWidth - width / 2
            y: bar.height - 80
            width: bar.elementWidth
            height: width
            radius: width / 2
            color: reached ? Look.gold : Look.panel
            border { color: Look.ink; width: 5 }
            Label { id: number; anchors.centerIn: parent; font { pixelSize: 38; weight: Look.heavy } }
        }
    }
    Item {
        objectName: "_transformCurrentExp"
        Rectangle {
            anchors.horizontalCenter: parent.horizontalCenter
            width: exp.width + 32
            height: 48
            radius: 24
            color: Look.ink
            Label { id: exp; objectName: "_textCurrentExp"; anchors.centerIn: parent; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
            Rectangle { anchors { horizontalCenter: parent.horizontalCenter; top: parent.bottom; topMargin: -10 } width: 16; height: 16; rotation: 45; color: Look.ink }
        }
    }
}
