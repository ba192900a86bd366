import QtQuick
import Orvanta

Item {
    implicitWidth: 480
    implicitHeight: 300

    Image { objectName: "_colorImage"; width: 360; height: 300; source: Qt.resolvedUrl("colors.svg") }
    Rectangle { objectName: "_shown"; x: 384; width: 96; height: 96; radius: Look.radius; border { color: Look.ink; width: 5 } }
}
