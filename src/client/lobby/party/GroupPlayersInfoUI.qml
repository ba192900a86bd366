import QtQuick
import Orvanta

Item {
    Repeater {
        model: 4
        PlayerInfoUI { objectName: "_socialPlayersInfoList" }
    }
    RoundButton { objectName: "_modalLayer"; transformOrigin: Item.Bottom; icon: Qt.resolvedUrl("invite.svg") }
}
