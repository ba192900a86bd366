import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    LobbyBackground {}
    MatchmakingTipBgUI { objectName: "_tipBg"; x: 230; anchors.verticalCenter: parent.verticalCenter }

    Item {
        id: state
        x: 860
        y: 150
        width: 860
        height: 380
        Column {
            objectName: "_timeRoot"
            BigLabel { text: Words.match_making_searching; size: Look.title }
            BigLabel { objectName: "_txtTime"; size: 200; color: Look.gold }
        }
        Column {
            id: joining
            objectName: "_joiningRoot"
            visible: false
            BigLabel { text: Words.match_making_joining; size: Look.title }
            BigLabel { text: Words.match_making_get_ready; size: 140; color: Look.gold }
        }
    }
    MatchmakingTipUI { objectName: "_tip"; x: state.x; y: 530; width: state.width }
    PushButton {
        objectName: "_btnBack"
        preferred: true
        x: state.x
        y: 820
        width: 320
        text: Words.btn_cancel
    }
}
