import QtQuick
import Orvanta

// Something for the thumb that does what its control does. Its place is that of its middle.
ButtonArea {
    id: button
    property string control
    property string ability           // the view that shows how far it is
    property alias picture: face.picture
    property alias color: face.color
    property point anchor: Qt.point(1, 0)
    property point pivot: Qt.point(0.5, 0.5)
    readonly property var presses: [{ type: "ScreenButton", control: control }]
    readonly property var shows: ability ? [{ type: ability }] : []

    silent: true
    width: 190
    height: 190
    interactable: !parent?.movable
    Game.components: parent?.movable ? [{ type: "DraggableConfigButton" }] : presses.concat(shows)

    AbilityFace {
        id: face
        objectName: "_root"
        anchors.fill: parent
        pressed: button.pressed
        shines: button.ability === "ActiveSkillUI" && button.interactable
    }
}
