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
    Picture {
        objectName: "_crown"
        x: 19
        y: -40
        width: 72
        height: 60
        source: Qt.resolvedUrl("../icons/crown.svg")
    }
}
