import QtQuick
import Orvanta

// Shows the item in the upper part of the card. The lower part stays free for the item's name.
Item {
    id: card
    implicitWidth: 216
    implicitHeight: 270

    Rectangle { y: parent.height - 52; width: parent.width; height: 60; radius: 26; color: Look.shadow }
    Item {
        id: frame
        objectName: "_imgGradeFrame"
        property color color
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: 26; color: Look.panel; border { color: frame.color; width: 7 } }
    }
    Picture { objectName: "_imgBg"; x: 7; y: 7; width: parent.width - 14; height: 158; fillMode: Image.Stretch }
    Picture { objectName: "_imgIcon"; anchors.horizontalCenter: parent.horizontalCenter; y: 20; width: 132; height: 132 }
    Picture { objectName: "_imgTypeIcon"; x: 12; y: 12; width: 48; height: 48 }
    Label {
        objectName: "_txtLevel"
        anchors { right: parent.right; rightMargin: 4 }
        y: 4
        width: 56
        height: 52
        horizontalAlignment: Text.AlignHCenter
        color: Look.textOnColor
        style: Text.Outline
        styleColor: Look.ink
        font.weight: Look.heavy
        Rectangle { objectName: "_imgTopBarFrame"; z: -1; anchors.fill: parent; radius: 18 }
    }
    ProgressBar {
        id: bar
        property bool hasEnoughCards: false  // for the next level
        property bool isHighestLevel: false
        objectName: "_progressBar"
        x: 18
        width: parent.width - 36
        height: 36
        anchors { bottom: parent.bottom; bottomMargin: 16 }
        color: hasEnoughCards ? Look.good : isHighestLevel ? Look.gold : "#9db8f5"
        Label {
            objectName: "_txtAmount"
            anchors.centerIn: parent
            font { pixelSize: 24; weight: Look.heavy }
        }
    }
}
