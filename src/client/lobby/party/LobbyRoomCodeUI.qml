import QtQuick
import Orvanta

Panel {
    implicitWidth: 610
    implicitHeight: 200

    Row {
        x: 28
        y: 12
        height: 76
        spacing: 16
        Label { height: parent.height; text: Words.party_code; color: Look.textFaint; font { pixelSize: Look.small; weight: Look.heavy } }
        Label { objectName: "_roomCodeText"; height: parent.height; font { pixelSize: 60; weight: Look.heavy } }
    }
    Item {
        x: 28
        y: 112
        width: 330
        height: 76
        Label { objectName: "_mapNameText"; width: parent.width; height: parent.height; elide: Text.ElideRight; font { pixelSize: 34; weight: Look.heavy } }
        Label { objectName: "_anyMap"; height: parent.height; text: Words.party_any_map; color: Look.textFaint; font.pixelSize: 34 }
    }
    Row {
        anchors { right: parent.right; top: parent.top; margins: 12 }
        spacing: 12
        PushButton { objectName: "_btnCopy"; width: 130; height: 76; text: Words.party_copy }
        PushButton { objectName: "_btnCancel"; width: 130; height: 76; text: Words.party_out; leadsOut: true }
    }
    PushButton {
        objectName: "_btnChangeMap"
        anchors { right: parent.right; bottom: parent.bottom; margins: 12 }
        width: 212
        height: 76
        text: Words.party_change_map
    }
}
