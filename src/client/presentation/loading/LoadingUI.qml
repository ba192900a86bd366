import QtQuick
import Orvanta

ScreenFrame {
    animated: !shown  // it is there at once, and goes softly

    TouchArea { anchors.fill: parent }
    Rectangle {
        anchors.fill: parent
        color: Look.secondary
        clip: true
        Repeater {  // broad stripes, as on a start line
            model: 7
            Rectangle {
                required property int index
                x: -300 + index * 360
                y: -200
                width: 180
                height: 1500
                rotation: 14
                color: Qt.lighter(Look.secondary, 1.07)
            }
        }
    }

    TitlePicture { objectName: "_title"; visible: false }
    LoadingGameInfoUI { objectName: "_gameInfo"; visible: false }
    LoadingStageUI { objectName: "_stage"; visible: false }
    LoadingEndlessRunUI { objectName: "_endlessRun"; visible: false }

    Column {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        spacing: 8
        BigLabel { objectName: "_txtProgress"; anchors.horizontalCenter: parent.horizontalCenter; text: Words.loading; size: Look.body }
        ProgressBar { objectName: "_progressBar"; width: 1100; track: Qt.darker(Look.secondary, 1.5) }
    }
}
