import QtQuick
import Orvanta

// The background of full-screen lobby screens: slanted stripes in shades of one colour.
TouchArea {
    id: back
    property color color: Look.secondary
    readonly property bool hidesStage: visible && parent?.opacity === 1
    onHidesStageChanged: if (hidesStage) Surroundings.cover = back
    anchors.fill: parent
    Row {  // side by side instead of overlapping, so that no pixel is drawn twice
        anchors.centerIn: parent
        rotation: 16
        Repeater {
            model: 2 * Math.ceil(back.width * 1.2 / 320)  // two stripes side by side have a width of 320
            Rectangle {
                readonly property real light: index % 2 ? 1.05 : 1
                width: index % 2 ? 130 : 190
                height: back.height * 1.6
                gradient: Gradient {
                    GradientStop { position: 0.2; color: Qt.lighter(back.color, light) }
                    GradientStop { position: 0.8; color: Qt.darker(back.color, 1.25 / light) }
                }
            }
        }
    }
}
