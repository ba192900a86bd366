import QtQuick
import Orvanta

// What one layout has on the screen: `steering` for the one thumb, and buttons that the player can move.
Item {
    id: set
    default property alias buttons: skillButtons.data
    property alias steering: back.data
    property bool movable: false      // here they are moved, instead of played with

    anchors.fill: parent
    visible: false
    Item {
        id: back
        readonly property bool movable: set.movable
        anchors.fill: parent
        enabled: !movable
    }
    Item {
        objectName: "ActiveSkillUI"
        anchors.fill: parent
        Item {
            id: skillButtons
            objectName: "SkillButtons"
            readonly property bool movable: set.movable
            anchors { fill: parent; margins: Look.margin }
        }
    }
}
