import QtQuick
import Orvanta

ScreenFrame {
    id: toast
    takesKeys: true
    aside: true
    property bool overOtherScreen: false  // if true, only the title bar of the other screen has space for the notification
    readonly property real topMargin: overOtherScreen ? 16 : 150

    Panel {
        anchors.horizontalCenter: parent.horizontalCenter
        y: toast.shown ? toast.topMargin : toast.topMargin - 60
        width: 980
        height: 150
        Behavior on y { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }

        Picture { id: face; x: Look.gap; anchors.verticalCenter: parent.verticalCenter; width: 96; height: 96; source: Qt.resolvedUrl("../icons/friends.svg") }
        Column {
            anchors { left: face.right; leftMargin: Look.gap; right: buttons.left; rightMargin: Look.gap; verticalCenter: parent.verticalCenter }
            Label { objectName: "_groupRunner"; width: parent.width; elide: Text.ElideRight; font.weight: Look.heavy }
            Label { objectName: "_groupLabel"; width: parent.width; wrapMode: Text.Wrap; color: Look.textFaint; font.pixelSize: Look.small }
        }
        Row {
            id: buttons
            anchors { right: parent.right; rightMargin: Look.gap; verticalCenter: parent.verticalCenter; verticalCenterOffset: -4 }
            spacing: 14
            PushButton { objectName: "_groupCancel"; implicitHeight: 80; width: 200; text: Words.friends_decline }
            PushButton { objectName: "_groupConfirm"; implicitHeight: 80; width: 200; text: Words.friends_accept; color: Look.primary }
        }
    }
}
