import QtQuick
import Orvanta

// As large as its place is.
Item {
    id: slot
    property bool isAmongOthers: false  // whose places are beside it
    property bool isCard: false         // how many there are stands on it, where else its name would be
    implicitWidth: 160
    implicitHeight: 160

    Picture { objectName: "_imgIcon"; anchors.fill: parent }
    BigLabel {
        objectName: "_txtAmount"
        z: 1
        x: slot.isCard ? (slot.width - width) / 2 : slot.width * 1.1 - width
        y: slot.isCard ? slot.height * 0.75 - height / 2 : slot.height * 1.06 - height
        size: slot.height * (slot.isCard ? 0.2 : 0.28)
    }
    Rectangle {
        objectName: "_layerConvert"
        anchors {
            horizontalCenter: parent.horizontalCenter
            verticalCenter: parent.bottom
            verticalCenterOffset: slot.isAmongOthers ? -16 : 0
        }
        width: instead.width + 60
        height: 84
        radius: 42
        color: Look.panel
        Row {
            id: instead
            anchors.centerIn: parent
            spacing: 14
            Label {
                visible: !slot.isAmongOthers
                height: 60
                text: Words.reward_instead
                font.pixelSize: Look.small
            }
            Picture { objectName: "_imgCurrency"; width: 60; height: 60 }
            Label { objectName: "_txtConverted"; height: 60; font.weight: Look.heavy }
        }
    }
}
