import QtQuick
import Orvanta

ScreenFrame {
    id: browser
    property alias title: header.title
    property alias maps: maps
    default property alias content: maps.data
    property alias search: search.data  // items beside the text field of the search
    takesKeys: true

    LobbyBackground { color: "#1a7fe8" }
    MapList { id: maps; begin: 176 }
    LobbyHeader { id: header; closeName: "_btnClose" }
    Row {
        id: search
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        layoutDirection: Qt.RightToLeft
        spacing: 14
        RoundButton { objectName: "_btnRefresh"; icon: Qt.resolvedUrl("refresh.svg") }
        TextField { objectName: "_inputSearchMap"; width: 520; maxLength: 32; hint: Words.world_search }
    }
}
