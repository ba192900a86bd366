import QtQuick
import Orvanta

// One of the two arrows of OVDirectionButton.
Item {
    id: arrow
    property alias pressed: block.pressed
    property bool mirrored: false

    width: 220
    height: 220
    Block {
        id: block
        anchors.fill: parent
        Picture {
            anchors.centerIn: parent
            width: 100
            height: 100
            rotation: arrow.mirrored ? 180 : 0
            source: Qt.resolvedUrl("icons/left.svg")
        }
    }
}
