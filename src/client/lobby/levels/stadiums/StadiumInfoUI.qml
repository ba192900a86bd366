import QtQuick
import Orvanta

Item {
    id: page
    property real stadium: 1
    width: 1240
    height: 700

    Rectangle {
        width: parent.width
        height: 240
        radius: Look.radius
        color: Look.stadiums[(page.stadium - 1) % Look.stadiums.length]
        clip: true
        Picture {
            objectName: "_imgBanner"
            anchors.bottom: parent.bottom
            width: parent.width
            height: width * 190 / 960
            opacity: 0.25
        }
        Column {
            x: Look.margin
            anchors.verticalCenter: parent.verticalCenter
            Label { objectName: "_txtStadiumHeader"; color: Look.textOnColor; font.weight: Look.heavy }
            BigLabel { objectName: "_txtStadiumName"; size: 76 }
        }
    }
    Grid {
        y: 268
        anchors.horizontalCenter: parent.horizontalCenter
        columns: 10
        spacing: 20
        Repeater {
            model: 20
            StadiumPowerUpSlotUI { objectName: "_powerUpSlotUIs" }
        }
    }
    Label {
        objectName: "_noItems"
        y: 268
        width: parent.width
        height: 220
        horizontalAlignment: Text.AlignHCenter
        text: Words.stadium_no_items
        color: Look.textFaint
    }
    StadiumLevelBarUI { objectName: "_levelBar"; anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } }
}
