import QtQuick
import Orvanta

Item {
    component Tint: Rectangle {
        property color tint
        objectName: "_backgrounds"
        visible: false
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.alpha(tint, 0.6) }
            GradientStop { position: 0.6; color: Qt.alpha(tint, 0) }
        }
    }
    Tint { tint: Look.dozavi }
    Tint { tint: Look.zivor }
    Tint { tint: Look.zuziru }
    Tint { tint: Look.reru }
    Tint { tint: Look.dudad }
    Tint { tint: Look.doze }
    Tint { tint: Look.veze }
    Tint { tint: Look.ravazo }
}
