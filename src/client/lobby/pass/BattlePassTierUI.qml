import QtQuick
import Orvanta

Item {
    id: tier
    property string tier: "VIP"
    property string title
    property color color: Look.secondary
    property url icon
    property bool owned: false  // whether the player has this tier; set by the C++ class
    implicitWidth: 210
    implicitHeight: 190

    Rectangle { anchors.fill: parent; radius: Look.radius; color: tier.color }
    Column {
        anchors.centerIn: parent
        spacing: 8
        Label { anchors.horizontalCenter: parent.horizontalCenter; height: 56; text: tier.title; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
        Picture { anchors.horizontalCenter: parent.horizontalCenter; width: 64; height: 64; visible: tier.owned; source: Qt.resolvedUrl("../tasks/done.svg") }
        ButtonArea {
            id: buy
            objectName: "_btnBuy"
            visible: false
            width: 178
            height: 84
            Block {
                anchors.fill: parent
                color: buy.hovered ? Qt.lighter(Look.primary, 1.08) : Look.primary
                pressed: buy.pressed
                radius: 20
                Row {
                    anchors { centerIn: parent; verticalCenterOffset: -4 }
                    spacing: 6
                    Picture { objectName: "_imgCurrency"; width: 48; height: 48 }
                    Label { objectName: "_txtPrice"; height: 48; color: Look.textOnColor; font { pixelSize: 36; weight: Look.heavy } }
                }
            }
        }
    }
}
