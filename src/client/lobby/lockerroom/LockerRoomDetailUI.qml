import QtQuick
import Orvanta

ScreenFrame {
    id: detail
    takesKeys: true

    LobbyBackground { color: model.tint }
    LobbyHeader { id: header; closeName: "_detailClose"; title: Words.locker_room }
    LockerRoomFilterUI {
        objectName: "_detailFilter"
        anchors { left: parent.left; leftMargin: Look.margin; right: stage.left; rightMargin: Look.margin; top: header.bottom; topMargin: Look.margin; bottom: parent.bottom }
        perLine: 2
    }
    Panel {
        id: stage
        anchors { right: parent.right; rightMargin: Look.margin; verticalCenter: parent.verticalCenter; verticalCenterOffset: 60 }
        width: model.width + 80
        height: model.height + 80
        SkinPreview { id: model; objectName: "_detailModel"; asksBeforePurchase: true; x: 40; y: 40 }
    }
}
