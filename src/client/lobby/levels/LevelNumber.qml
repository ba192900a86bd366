import QtQuick
import Orvanta

Label {
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: parent.height * 0.05 }
    color: Look.textOnColor
    font { pixelSize: parent.height * 0.42; weight: Look.heavy }
}
