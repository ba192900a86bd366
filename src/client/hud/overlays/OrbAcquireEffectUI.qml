import QtQuick
import Orvanta

Item {
    id: orb
    property point pivot: Qt.point(0.5, 0.5)
    width: 72
    height: 72
    Picture { objectName: "_life"; anchors.fill: parent; visible: false; source: Qt.resolvedUrl("../icons/heart.svg") }
    Picture { objectName: "_mana"; anchors.fill: parent; visible: false; source: Qt.resolvedUrl("../icons/mana.svg") }
    Picture { objectName: "_coin"; anchors.fill: parent; visible: false; source: Qt.resolvedUrl("../icons/super_coin.svg") }
    ParallelAnimation {
        objectName: "Arrive"
        NumberAnimation { target: orb; property: "scale"; to: 2; duration: 250; easing.type: Easing.OutQuad }
        NumberAnimation { target: orb; property: "opacity"; to: 0; duration: 250 }
    }
}
