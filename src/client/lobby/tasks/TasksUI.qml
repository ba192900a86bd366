import QtQuick
import Orvanta

ClosablePopup {
    // Leaves the lobby's counters above the popup visible.
    Component.onCompleted: panel.anchors.verticalCenterOffset = 64

    component PageTab: Tab {
        id: tab
        property string key
        group: pages
        objectName: "_togglePageMap"
        NewMark {
            readonly property string key: tab.key
            objectName: "_layerAlarm"
            anchors { right: parent.right; top: parent.top; margins: -10 }
        }
    }
    ToggleSet {
        id: pages
        width: 1720
        height: Look.touch
        Row {
            spacing: 14
            PageTab { key: "Attendance"; text: Words.attendance_title }
            PageTab { key: "Mission"; text: Words.lobby_tasks }
            PageTab { key: "Ads"; text: Words.advertisement_title }
        }
    }
    Item {
        width: 1720
        height: 660
        WelcomeAttendanceUI { objectName: "_attendance"; visible: false }
        MissionUI { objectName: "_mission"; visible: false }
        AdvertisementUI { objectName: "_advertisement"; visible: false }
    }
}
