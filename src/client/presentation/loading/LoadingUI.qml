import QtQuick
import Orvanta

ScreenFrame {
    animated: !shown  // appears at once, and fades out

    TouchArea { anchors.fill: parent }
    StartStripes {}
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
