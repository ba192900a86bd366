import QtQuick
import Orvanta

Item {
    id: prize
    implicitWidth: 340
    implicitHeight: 686
    Rectangle {
        anchors.fill: parent
        radius: Look.radius
        gradient: Gradient {
            GradientStop { position: 0; color: "#5a2fd0" }
            GradientStop { position: 1; color: "#c9a4ff" }
        }
    }
    SkinPreviewRotator {
        objectName: "_previewRotator"
        anchors { fill: parent; topMargin: 150; bottomMargin: 40 }
        model.heightInCells: 2.4
    }
    Column {
        y: 24
        width: parent.width
        Label {
            objectName: "_txtSkinName"
            width: parent.width - 32
            anchors.horizontalCenter: parent.horizontalCenter
            height: 56
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.Fit
            minimumPixelSize: 26
            color: Look.textOnColor
            font { pixelSize: 40; weight: Look.heavy }
        }
        Label { objectName: "_txtWhere"; anchors.horizontalCenter: parent.horizontalCenter; height: 40; color: Look.gold; font { pixelSize: 28; weight: Look.heavy } }
    }
}
