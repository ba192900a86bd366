import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    TouchArea { anchors.fill: parent; Dim {} }
    Row {
        x: Look.margin
        y: Look.margin
        spacing: Look.gap
        RoundButton { objectName: "_btnClose"; leadsOut: true; icon: Qt.resolvedUrl("../../hud/icons/cross.svg") }
        BigLabel { anchors.verticalCenter: parent.verticalCenter; text: Words.race_trophies; size: 56 }
        BigLabel { objectName: "_txtCurrentTrophies"; anchors.verticalCenter: parent.verticalCenter; size: 56; color: Look.gold }
    }
    MMRTierInfoPageUI {
        id: page
        objectName: "_tierInfoPageUI"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 60 }
        width: 1660
        height: 820
    }
    OVPageScrollInidcator {
        objectName: "_dots"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 20 }
        color: Look.gold
        otherColor: Look.panel
    }
    RoundButton {
        objectName: "_btnPrev"
        anchors { right: page.left; rightMargin: -48; verticalCenter: page.verticalCenter }
        icon: Qt.resolvedUrl("previous.svg")
    }
    RoundButton {
        objectName: "_btnNext"
        anchors { left: page.right; leftMargin: -48; verticalCenter: page.verticalCenter }
        icon: Qt.resolvedUrl("next.svg")
        preferred: true
    }
}
