import QtQuick
import Orvanta

Item {
    implicitWidth: 560
    implicitHeight: 130
    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.panel }
    Picture { id: icon; x: 20; anchors.verticalCenter: parent.verticalCenter; width: 90; height: 90; source: Qt.resolvedUrl("../icons/pass.svg") }
    Column {
        anchors { left: icon.right; leftMargin: 18; verticalCenter: parent.verticalCenter }
        Label { text: Words.pass_stock; color: Look.textFaint; font.pixelSize: Look.small }
        Label { objectName: "_txtStockCount"; font { pixelSize: 44; weight: Look.heavy } }
    }
    Column {
        anchors { right: parent.right; rightMargin: 24; verticalCenter: parent.verticalCenter }
        Label { objectName: "_txtStockRecovery"; anchors.right: parent.right; color: Look.good; font { pixelSize: 34; weight: Look.heavy } }
        Label { objectName: "_txtRefillTime"; anchors.right: parent.right; color: Look.textFaint; font { pixelSize: 34; weight: Look.heavy } }
    }
}
