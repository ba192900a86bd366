import QtQuick
import Orvanta

Item {
    width: row.visible ? row.width : 0
    height: row.height
    Row {
        id: row
        objectName: "_coins"
        visible: false
        spacing: 10
        Repeater {
            model: 3
            Item {
                width: 84
                height: 84
                Rectangle { anchors { fill: parent; margins: 10 } radius: width / 2; color: Look.ink; opacity: 0.4 }
                Item {
                    id: coin
                    property bool shown: false
                    objectName: "_layerCoins"
                    anchors.fill: parent
                    scale: shown ? 1 : 0
                    Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
                    Picture { anchors.fill: parent; source: Qt.resolvedUrl("../icons/super_coin.svg") }
                }
            }
        }
    }
}
