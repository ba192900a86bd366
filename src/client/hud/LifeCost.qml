import QtQuick
import Orvanta

// Shows at the corner of a button that it costs a life.
Picture {
    objectName: "_costs"
    anchors { right: parent.right; top: parent.top; margins: -14 }
    width: 56
    height: 56
    source: Qt.resolvedUrl("icons/heart.svg")
    Label { anchors.centerIn: parent; anchors.verticalCenterOffset: -3; text: "-1"; color: Look.textOnColor; font { pixelSize: 24; weight: Look.heavy } }
}
