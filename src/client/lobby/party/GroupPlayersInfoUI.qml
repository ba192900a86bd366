import QtQuick
import Orvanta

Item {
    Repeater {
        model: 4
        PlayerInfoUI { objectName: "_socialPlayersInfoList" }
    }
    RoundButton { objectName: "_modalLayer"; property point pivot: Qt.point(0.5, 1); icon: Qt.resolvedUrl("invite.svg") }
}
