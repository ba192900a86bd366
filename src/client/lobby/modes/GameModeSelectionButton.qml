import QtQuick
import Orvanta

Item {
    implicitWidth: 150
    implicitHeight: 170

    ButtonArea {
        id: button
        objectName: "_btnMode"
        anchors.fill: parent
        Block {
            anchors.fill: parent
            color: button.hovered ? Qt.lighter(Look.primary, 1.08) : Look.primary
            pressed: button.pressed
            depth: 14
            radius: 32
            Picture { objectName: "_imgIcon"; anchors.horizontalCenter: parent.horizontalCenter; y: 20; width: 76; height: 76 }
            Label {
                objectName: "_txtTitle"
                x: 10
                y: 104
                width: parent.width - 20
                height: 36
                horizontalAlignment: Text.AlignHCenter
                color: Look.textOnColor
                font { pixelSize: 28; weight: Look.heavy }
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 16
            }
        }
    }
}
