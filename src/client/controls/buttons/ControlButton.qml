import QtQuick
import Orvanta

// A touch button that acts like a control of the gamepad. Its position is that of its centre.
ButtonArea {
    id: button
    property string control
    property string ability  // the AbilityUI that shows the state of the ability
    property alias picture: face.picture
    property alias color: face.color
    property point anchor: Qt.point(1, 0)
    property point pivot: Qt.point(0.5, 0.5)
    readonly property var buttonComponents: [{ type: "ScreenButton", control: control }]
    readonly property var abilityComponents: ability ? [{ type: ability }] : []

    silent: true
    width: 190
    height: 190
    interactable: !parent?.movable
    Game.components: parent?.movable ? [{ type: "DraggableConfigButton" }] : buttonComponents.concat(abilityComponents)

    AbilityFace {
        id: face
        objectName: "_root"
        anchors.fill: parent
        pressed: button.pressed
        shines: button.ability === "ActiveSkillUI" && button.interactable
    }
}
