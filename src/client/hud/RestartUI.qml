import QtQuick
import Orvanta

ScreenFrame {
    Column {
        anchors { left: parent.left; verticalCenter: parent.verticalCenter; margins: Look.margin }
        spacing: 2 * Look.gap
        RoundButton { objectName: "_btnRestart"; icon: Qt.resolvedUrl("icons/restart.svg"); LifeCost {} RoundKey { action: "Restart" } }
        RoundButton { objectName: "_btnRestartSavePoint"; icon: Qt.resolvedUrl("icons/flag.svg"); color: Look.good; LifeCost {} RoundKey { action: "RestartAtSavePoint" } }
    }
}
