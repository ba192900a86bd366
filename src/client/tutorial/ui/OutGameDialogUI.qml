import QtQuick
import Orvanta

ScreenFrame {
    id: dialog
    readonly property real away: 40  // distance between the dialog and the element that it explains
    property real margin: Look.margin
    property var directionDataMap: ({
        Right: { dialogAngle: 0, cursorEulerAngle: -90, dialogDistance: away },
        UpperRight: { dialogAngle: 45, cursorEulerAngle: -45, dialogDistance: away },
        Top: { dialogAngle: 90, cursorEulerAngle: 0, dialogDistance: away },
        UpperLeft: { dialogAngle: 135, cursorEulerAngle: 45, dialogDistance: away },
        Left: { dialogAngle: 180, cursorEulerAngle: 90, dialogDistance: away },
        LowerLeft: { dialogAngle: 225, cursorEulerAngle: 135, dialogDistance: away },
        Bottom: { dialogAngle: 270, cursorEulerAngle: 180, dialogDistance: away },
        LowerRight: { dialogAngle: 315, cursorEulerAngle: -135, dialogDistance: away }
    })
    takesKeys: true

    ButtonArea { objectName: "_blockRaycastCanvas"; anchors.fill: parent; silent: true }
    Item {
        objectName: "_root"
        ButtonArea {
            objectName: "_dialogBox"
            enabled: interactable  // after the last page, presses go to what is below
            property point pivot: Qt.point(0.5, 0.5)
            width: message.width + 2 * Look.margin
            height: message.height + 2 * 30
            Panel { anchors.fill: parent }
            Label {
                id: message
                objectName: "_txtMessage"
                anchors.centerIn: parent
                width: Math.min(implicitWidth, 760)
                wrapMode: Text.Wrap
                font { pixelSize: 40; weight: Look.heavy }
            }
        }
        Item {  // the tail of the bubble, at the edge of the element
            objectName: "_cursor"
            Rectangle {
                x: -width / 2
                y: -dialog.away - height / 2
                width: 48
                height: 48
                radius: 8
                rotation: 45
                color: Look.panel
            }
        }
    }
}
