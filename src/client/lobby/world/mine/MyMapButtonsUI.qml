import QtQuick
import Orvanta

Row {
    spacing: Look.gap
    PushButton { objectName: "_btnEdit"; text: Words.map_edit }
    PushButton { objectName: "_btnCopy"; text: Words.map_copy }
    PushButton { objectName: "_btnDelete"; text: Words.map_delete; color: Look.bad }
    PushButton {
        id: submit
        objectName: "_btnSubmit"
        text: Words.map_submit
        color: Look.good
        Label {  // in the free space beside the button
            id: hint
            anchors { left: parent.right; leftMargin: Look.gap; verticalCenter: parent.verticalCenter }
            width: 400
            wrapMode: Text.Wrap
            text: Words.map_submit_hint
            opacity: 0
            SequentialAnimation {
                objectName: "ShowSubmitHint"
                onStopped: hint.opacity = 0
                NumberAnimation { target: hint; property: "opacity"; to: 1; duration: Look.screen }
                PauseAnimation { duration: 3000 }
                NumberAnimation { target: hint; property: "opacity"; to: 0; duration: Look.screen }
            }
        }
    }
}
