import QtQuick
import Orvanta

// What one layout has on the screen: `steering` for the one thumb, and buttons that the player can move.
Item {
    default property alias buttons: skillButtons.data
    property alias steering: back.data

    anchors.fill: parent
    visible: false
    Item { id: back; anchors.fill: parent }
    Item {
        objectName: "ActiveSkillUI"
        anchors.fill: parent
        Item {
            id: skillButtons
            objectName: "SkillButtons"
            anchors { fill: parent; margins: Look.margin }
        }
    }
}
