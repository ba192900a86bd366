import QtQuick
import Orvanta

ScreenFrame {
    id: room
    takesKeys: true

    LobbyBackground { color: Look.secondary }
    LobbyHeader { id: header; closeName: "_lockerRoomClose"; title: Words.locker_room }
    ScrollArea {
        id: runners
        objectName: "_lockerRoomRunner"
        property int slotsPerLine: 2
        property real stagger: 0.5
        property real contentSpace: 0
        property real roomBeside: 14
        x: Look.margin - 11
        y: 168
        width: 426 + roomBeside
        height: parent.height - y
    }
    LockerRoomFilterUI {
        objectName: "_lockerRoomFilter"
        anchors { left: runners.right; leftMargin: 2 * Look.margin; right: parent.right; rightMargin: Look.margin; top: runners.top; bottom: parent.bottom }
        perLine: Math.floor(width / 250)
    }
}
