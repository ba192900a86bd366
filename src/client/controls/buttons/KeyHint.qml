import QtQuick
import Orvanta

// For those who have nothing to touch: what a key does, and how far it is.
Item {
    id: hint
    property string button            // as the game calls it
    property string action
    property string ability
    property alias picture: face.picture
    property alias color: face.color
    property int size: 112

    objectName: button
    width: size
    height: size + 34
    anchors.bottom: parent.bottom
    Game.components: ability ? [{ type: ability }] : []

    Item {
        width: hint.size
        height: hint.size
        Rectangle { anchors.fill: parent; radius: width / 2; color: Look.shadow }  // an empty place
        AbilityFace { id: face; objectName: "_root"; anchors.fill: parent; shines: hint.ability === "ActiveSkillUI" }
    }
    KeyCap { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } action: hint.action }
}
