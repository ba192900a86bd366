import QtQuick
import Orvanta

Item {
    width: row.visible ? row.width : 0
    height: row.height
    Row {
        id: row
        objectName: "_counter"
        visible: false
        spacing: 10
        Picture { width: 84; height: 84; source: Qt.resolvedUrl("../icons/heart.svg") }
        BigLabel { objectName: "_txtRemainLives"; anchors.verticalCenter: parent.verticalCenter; size: 60 }
    }
}
