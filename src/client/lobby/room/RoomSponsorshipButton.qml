import QtQuick
import Orvanta

Item {
    implicitHeight: 190

    ButtonArea {
        id: sponsor
        objectName: "_btnSponsorship"
        anchors.fill: parent

        Block {
            anchors.fill: parent
            color: complete.visible ? Look.good : Look.secondary
            pressed: sponsor.pressed
            Row {
                objectName: "_panelNone"
                anchors.centerIn: parent
                spacing: 16
                Picture { width: 84; height: 84; source: Qt.resolvedUrl("icons/sponsor.svg") }
                Label { height: 84; text: Words.room_sponsorship; color: Look.textOnColor; font { pixelSize: 36; weight: Look.heavy } }
            }
            Item {
                objectName: "_panelProgress"
                anchors { fill: parent; margins: 20 }
                Picture { objectName: "_imageSponsorship"; width: 80; height: 80 }
                Label {
                    objectName: "_textName"
                    x: 94
                    width: parent.width - x
                    height: 46
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 18
                    color: Look.textOnColor
                    font { pixelSize: 32; weight: Look.heavy }
                }
                Label { objectName: "_textTier"; x: 94; y: 46; height: 36; color: Look.gold; font { pixelSize: Look.small; weight: Look.heavy } }
                Label { objectName: "_textRemainingTime"; anchors.right: parent.right; y: 46; height: 36; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
                ProgressBar {
                    objectName: "_imageGauge"
                    y: 96
                    width: parent.width
                    height: 42
                    Label { objectName: "_textPercentage"; anchors.centerIn: parent; font { pixelSize: Look.small; weight: Look.heavy } }
                }
            }
            Row {
                id: complete
                objectName: "_panelComplete"
                anchors.centerIn: parent
                spacing: 16
                Picture { width: 84; height: 84; source: Qt.resolvedUrl("icons/sponsor.svg") }
                Label { height: 84; text: Words.room_sponsorship_complete; color: Look.textOnColor; font { pixelSize: 36; weight: Look.heavy } }
            }
        }
    }
}
