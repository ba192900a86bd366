import QtQuick
import Orvanta

// For those who have nothing to touch: what a key does, and how far it is.
Item {
    id: hint
    property string button            // as the game calls it
    property string ability
    property alias picture: face.picture
    property alias color: face.color
    property int size: 112

    width: size
    height: size + 34
    anchors.bottom: parent.bottom

    Item {
        objectName: hint.button
        width: hint.size
        height: hint.size
        Game.components: hint.ability ? [{ type: hint.ability }] : []
        Rectangle { anchors.fill: parent; radius: width / 2; color: Look.shadow }  // an empty place
        AbilityFace { id: face; objectName: "_root"; anchors.fill: parent }
    }
    Rectangle {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: Math.max(height, key.implicitWidth + 24)
        height: 46
        radius: 14
        color: Look.panel
        border { color: Look.ink; width: 4 }
        Label {
            id: key
            objectName: "_bindingKeys"
            property string key: hint.button
            anchors.centerIn: parent
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
}
