import QtQuick
import Orvanta

// The controls of one layout: `steering` for one thumb, and buttons that the player can move.
Item {
    id: set
    default property alias buttons: skillButtons.data
    property alias steering: back.data
    property bool movable: false  // in the settings: buttons are moved instead of used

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
