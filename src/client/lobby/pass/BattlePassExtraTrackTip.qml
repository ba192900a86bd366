import QtQuick
import Orvanta

// Stands on the side of the reward that has more space.
Item {
    id: tip
    property real targetX
    property real targetY
    readonly property bool isLeft: targetX > parent.width / 2
    readonly property int away: 110
    x: isLeft ? targetX - away - width : targetX + away
    y: Math.max(0, Math.min(parent.height - height, targetY - height / 2))
    width: 480
    height: words.height + 2 * 28
    visible: false

    Rectangle { x: tip.isLeft ? tip.width - 22 : -10; y: tip.targetY - tip.y - 16; width: 32; height: 32; rotation: 45; color: Look.text }
    TouchArea { anchors.fill: parent; Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.text } }
    Column {
        id: words
        x: 32
        y: 28
        width: parent.width - 64
        spacing: 10
        Label { objectName: "_txtName"; width: parent.width; wrapMode: Text.WordWrap; color: Look.textOnColor; font.weight: Look.heavy }
        Label { objectName: "_txtDescription"; width: parent.width; wrapMode: Text.WordWrap; color: Look.edge; font.pixelSize: Look.small }
        Label { objectName: "_txtHint"; width: parent.width; wrapMode: Text.WordWrap; color: Look.gold; font { pixelSize: Look.small; weight: Look.heavy } }
    }
}
