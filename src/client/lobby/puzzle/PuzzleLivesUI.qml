import QtQuick
import Orvanta

Item {
    width: 220
    height: 140
    ButtonArea {
        id: lives
        objectName: "_btnPurchaseLife"
        anchors.fill: parent
        Block {
            anchors.fill: parent
            color: Look.field
            pressed: lives.pressed
            Row {
                anchors.centerIn: parent
                spacing: 10
                Picture { width: 84; height: 84; source: Qt.resolvedUrl("../../hud/icons/heart.svg") }
                Label { objectName: "_txtRemainPuzzleLives"; height: 84; font { pixelSize: 56; weight: Look.heavy } }
            }
        }
    }
}
