import QtQuick
import Orvanta

DeckItemCard {
    id: slot
    property real fromX: 0  // where the card's flight starts, relative to the slot
    property real fromY: 0

    SequentialAnimation {
        objectName: "Equip"
        PropertyAction { target: slot; property: "z"; value: 20 }
        ParallelAnimation {
            NumberAnimation { target: slot.face; property: "x"; from: slot.fromX; to: 0; duration: 340; easing.type: Easing.InOutQuad }
            NumberAnimation { target: slot.face; property: "y"; from: slot.fromY; to: 0; duration: 340; easing.type: Easing.OutBack }
            NumberAnimation { target: slot.face; property: "rotation"; from: -14; to: 0; duration: 340 }
        }
        ParallelAnimation {
            NumberAnimation { target: flash; property: "scale"; from: 0.9; to: 1.35; duration: 380; easing.type: Easing.OutCubic }
            NumberAnimation { target: flash; property: "opacity"; from: 1; to: 0; duration: 380 }
            SequentialAnimation {
                NumberAnimation { target: slot; property: "scale"; to: 1.12; duration: 90 }
                NumberAnimation { target: slot; property: "scale"; to: 1; duration: 260; easing.type: Easing.OutBack }
            }
        }
        PropertyAction { target: slot; property: "z"; value: 0 }
    }
    Rectangle {
        id: flash
        z: -1
        anchors.horizontalCenter: parent.horizontalCenter
        width: 216
        height: 270
        radius: 26
        opacity: 0
        visible: opacity > 0
        color: "transparent"
        border { color: Look.gold; width: 16 }
    }
}
