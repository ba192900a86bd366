import QtQuick
import Orvanta

// Behind what needs the whole screen: a colour, with stripes that lean like a runner.
TouchArea {
    id: back
    property color color: Look.secondary
    readonly property bool hidesStage: visible && parent?.opacity === 1
    onHidesStageChanged: if (hidesStage) Surroundings.cover = back
    anchors.fill: parent
    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.lighter(back.color, 1.35) }
            GradientStop { position: 1; color: Qt.darker(back.color, 1.15) }
        }
    }
    Item {
        anchors.fill: parent
        clip: true
        Repeater {
            model: Math.ceil(back.width / 320) + 1
            Rectangle {
                x: index * 320 - 200
                y: -200
                width: 130
                height: back.height + 400
                rotation: 16
                color: "white"
                opacity: 0.06
                antialiasing: true
            }
        }
    }
}
