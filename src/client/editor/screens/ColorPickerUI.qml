import QtQuick
import Orvanta

TouchArea {
    implicitWidth: 520
    implicitHeight: 150

    Picture { objectName: "_colorImage"; width: 440; height: parent.height; source: Qt.resolvedUrl("../icons/colors.svg") }
    Rectangle {
        objectName: "_pickedColorImage"
        anchors.right: parent.right
        width: 70
        height: parent.height
        radius: 16
        border { width: 4; color: Look.ink }
    }
}
