import QtQuick
import Orvanta

DeckItemCard {
    id: slot
    around: 16
    PushButton { objectName: "_btnEquip"; text: Words.equip_button; color: Look.primary; preferred: interactable; width: 212; height: 84 }

    Item {
        objectName: "_layerLocked"
        parent: slot.face
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: 26; color: Qt.alpha(Look.ink, 0.55) }
        Label {
            objectName: "_txtLocked"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 16 }
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 18
            color: Look.textOnColor
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
}
