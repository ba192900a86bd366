import QtQuick
import Orvanta

Item {
    id: slot
    implicitWidth: 56
    implicitHeight: 56

    Rectangle { objectName: "_imgGradeFrame"; anchors.fill: parent; radius: width / 4; color: Look.field }
    Picture { objectName: "_imageBg"; anchors { fill: parent; margins: slot.width / 16 } }
    Picture { objectName: "_imageIcon"; anchors { fill: parent; margins: slot.width / 12 } }
}
