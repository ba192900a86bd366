import QtQuick
import Orvanta

LevelRewardFrame {
    id: screen
    property real hero: 1
    readonly property list<color> colors: [Look.dozavi, Look.zivor, Look.zuziru, Look.reru, Look.dudad, Look.doze, Look.veze, Look.ravazo]
    title: Words.race_mastery
    color: Qt.darker(colors[(hero - 1) % colors.length], 1.2)
    track.x: 460

    Rectangle {  // the runner's picture and name
        x: Look.margin
        y: 190
        width: 392
        height: 640
        radius: Look.radius
        color: Look.panel
        border { color: Look.ink; width: 6 }
        Picture {
            objectName: "_imgHeroBanner"
            x: 16
            y: 16
            width: parent.width - 32
            height: 530
            fillMode: Image.PreserveAspectCrop
        }
        Label {
            objectName: "_textHeroName"
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 12 }
            height: 72
            font { pixelSize: 48; weight: Look.heavy }
        }
    }
}
