import QtQuick
import Orvanta

PopupFrame {
    id: popup
    title: Words.attendance_title

    WelcomeAttendanceUI { objectName: "_attendance" }
    CloseButton { objectName: "_btnClose"; parent: popup.panel }
}
