import QtQuick
import Orvanta

PowerUpSlotUI {
    implicitWidth: 100
    implicitHeight: 100
    scale: press.pressed ? 0.94 : 1
    ButtonArea { id: press; objectName: "_btnShowDetail"; anchors.fill: parent }
}
