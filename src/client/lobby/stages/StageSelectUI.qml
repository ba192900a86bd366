import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property int theme: 0
    takesKeys: true
    StageThemeLook { id: look }

    LobbyBackground { color: look.colors[screen.theme] }
    LobbyHeader { id: header; closeName: "_btnClose"; titleName: "_txtCategoryHeader" }
    Row {
        anchors { left: header.right; leftMargin: 2 * Look.margin; verticalCenter: header.verticalCenter }
        spacing: 14
        Picture { width: 64; height: 64; source: Qt.resolvedUrl("../../hud/icons/super_coin.svg") }
        Label { objectName: "_txtSuperCoins"; height: 64; color: Look.textOnColor; font { pixelSize: 46; weight: Look.heavy } }
    }
    ScrollArea {
        objectName: "_scroll"
        property real contentSpace: 0
        horizontal: true
        vertical: false
        x: Look.margin
        y: information.open ? 160 : 290  // centred in the space that the description leaves
        width: parent.width - 2 * Look.margin
        height: 620
        Behavior on y { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
    }
    StageInformationUI {
        id: information
        objectName: "_information"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
    }
}
