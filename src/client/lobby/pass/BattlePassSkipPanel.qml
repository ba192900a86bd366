import QtQuick
import Orvanta

Item {
    implicitWidth: 190
    implicitHeight: 84
    ButtonArea {
        id: skip
        objectName: "_btnSkip"
        anchors.fill: parent
        Block {
            anchors.fill: parent
            color: skip.hovered ? Qt.lighter(Look.secondary, 1.08) : Look.secondary
            pressed: skip.pressed
            radius: 20
            Row {
                anchors { centerIn: parent; verticalCenterOffset: -4 }
                spacing: 8
                Label {
                    width: Math.min(implicitWidth, 78)
                    height: 44
                    text: Words.pass_skip
                    fontSizeMode: Text.HorizontalFit
                    color: Look.textOnColor
                    font { pixelSize: Look.small; weight: Look.heavy }
                }
                Picture { objectName: "_imgCurrency"; width: 34; height: 44; fillMode: Image.PreserveAspectFit }
                Label { objectName: "_txtSkipCost"; height: 44; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
            }
        }
    }
}
