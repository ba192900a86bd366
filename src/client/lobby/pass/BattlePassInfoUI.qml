import QtQuick
import Orvanta

Item {
    implicitWidth: button.implicitWidth
    implicitHeight: button.implicitHeight + 70
    LobbyButton {
        id: button
        objectName: "_btnOpenPass"; text: Words.lobby_pass; icon: Qt.resolvedUrl("../icons/pass.svg")
        NewMark { objectName: "_alarmLayer"; anchors { right: parent.right; top: parent.top; margins: -10 } }
    }
    BattlePassIndicator { objectName: "_indicator"; width: parent.width; anchors { top: button.bottom; topMargin: 6 } }
}
