import QtQuick
import Orvanta

Item {
    property point pivot: Qt.point(0.5, 0.5)
    width: 110
    height: 110
    Picture {
        objectName: "_rotationBase"
        x: -15
        y: -15
        width: 140
        height: 140
        source: Qt.resolvedUrl("../icons/pointer.svg")
    }
    Picture { objectName: "_icon"; anchors { fill: parent; margins: 18 } }
}
