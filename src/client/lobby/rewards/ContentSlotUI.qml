import QtQuick
import Orvanta

// The icon and the texts are scaled to the size of the slot.
Item {
    id: slot
    // Whether other slots are beside this one, so that the texts must be small.
    property bool isAmongOthers: false
    // Whether an item's card is shown. Then the amount is shown where the card has space for its name.
    property bool isCard: false
    implicitWidth: 160
    implicitHeight: 160

    Picture { objectName: "_imgIcon"; anchors.fill: parent }
    BigLabel {
        objectName: "_txtAmount"
        z: 1
        x: slot.isCard ? (slot.width - width) / 2 : slot.width * 1.1 - width
        // If the content was replaced, the replacement is shown below, so the amount moves up.
        y: converted.visible ? (slot.isAmongOthers ? -slot.height * 0.1 : converted.y - height)
         : slot.isCard ? slot.height * 0.75 - height / 2 : slot.height * 1.06 - height
        size: slot.height * (slot.isCard ? 0.2 : 0.28)
    }
    Rectangle {
        id: converted
        readonly property real line: slot.isAmongOthers ? 44 : 60
        objectName: "_layerConvert"
        z: 1  // above the card, if there is one
        anchors {
            horizontalCenter: parent.horizontalCenter
            verticalCenter: parent.bottom
            verticalCenterOffset: slot.isAmongOthers ? -16 : 0
        }
        width: instead.width + line
        height: 1.4 * line
        radius: height / 2
        color: Look.panel
        Row {
            id: instead
            anchors.centerIn: parent
            spacing: slot.isAmongOthers ? 6 : 14
            Label {
                visible: !slot.isAmongOthers
                height: 60
                text: Words.reward_instead
                font.pixelSize: Look.small
            }
            Picture { objectName: "_imgCurrency"; width: converted.line; height: converted.line }
            Label {
                objectName: "_txtConverted"
                height: converted.line
                font { pixelSize: slot.isAmongOthers ? Look.small : Look.body; weight: Look.heavy }
            }
        }
    }
}
