import QtQuick
import Orvanta

PopupFrame {
    id: popup
    title: Words.attendance_title

    WelcomeAttendanceUI { objectName: "_attendance" }
    RoundButton {
        parent: popup.panel
        objectName: "_btnClose"
        anchors { right: parent.right; top: parent.top; margins: Look.gap }
        icon: Qt.resolvedUrl("../../hud/icons/cross.svg")
    }
}
