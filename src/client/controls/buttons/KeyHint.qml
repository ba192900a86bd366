import QtQuick
import Orvanta

// Shows the key for an action, and the state of its ability, to players who use keys or a gamepad.
Item {
    id: hint
    property string button  // the name of the button in InGameButtons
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
        // The background, visible without an ability.
        Rectangle { anchors.fill: parent; radius: width / 2; color: Look.shadow }
        AbilityFace { id: face; objectName: "_root"; anchors.fill: parent; shines: hint.ability === "ActiveSkillUI" }
    }
    KeyCap { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom } action: hint.action }
}
