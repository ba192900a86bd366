import QtQuick
import Orvanta

ClosablePopup {
    id: popup
    ScrollArea {
        objectName: "_scroll"
        width: 1240
        height: 700
        horizontal: true
        vertical: false
        bar: false  // the dots show the position instead
    }
    OVPageScrollInidcator { objectName: "_dots"; anchors.horizontalCenter: parent.horizontalCenter }
    RoundButton {
        objectName: "_btnPrev"
        parent: popup.panel
        anchors { horizontalCenter: parent.left; verticalCenter: parent.verticalCenter }
        icon: Qt.resolvedUrl("../../tiers/previous.svg")
    }
    RoundButton {
        objectName: "_btnNext"
        parent: popup.panel
        anchors { horizontalCenter: parent.right; verticalCenter: parent.verticalCenter }
        icon: Qt.resolvedUrl("../../tiers/next.svg")
        preferred: true
    }
}
