import QtQuick
import Orvanta

Item {
    property point pivot: Qt.point(0.5, 0.5)
    Rectangle {
        anchors { fill: parent; margins: -10 }
        radius: 12
        color: "transparent"
        border { width: 10; color: Look.gold }
        SequentialAnimation on opacity {
            loops: Animation.Infinite
            NumberAnimation { to: 0.3; duration: 400 }
            NumberAnimation { to: 1; duration: 400 }
        }
    }
}
