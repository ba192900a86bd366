import QtQuick
import Orvanta

Rectangle {
    id: row
    property real next: 0  // 1 for the level that the runner can reach next; set by the C++ class
    readonly property bool reached: !locked.visible
    implicitHeight: 64
    radius: 18
    color: row.next ? Look.panel : reached ? Qt.lighter(Look.good, 1.75) : Look.field
    border { color: row.next ? Look.primary : "transparent"; width: 5 }

    Item { id: locked; objectName: "_layerLocked" }
    Rectangle {
        x: 10
        anchors.verticalCenter: parent.verticalCenter
        width: 46
        height: 46
        radius: 23
        color: row.reached ? Look.good : row.next ? Look.primary : Look.textFaint
        Label {
            objectName: "_txtRunnerLevel"
            anchors.centerIn: parent
            color: Look.textOnColor
            font { pixelSize: 26; weight: Look.heavy }
        }
    }
    Label {
        objectName: "_txtDescription"
        x: 70
        width: parent.width - x - (star.visible ? 60 : 14)
        height: parent.height
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 16
        color: row.reached || row.next ? Look.text : Look.textFaint
        font { pixelSize: Look.small; weight: star.visible ? Look.heavy : Look.plain }
    }
    Picture {
        id: star
        objectName: "_layerSkillStar"
        anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
        width: 44
        height: 44
        opacity: row.reached ? 1 : 0.45
        source: Qt.resolvedUrl("icons/star.svg")
    }
}
