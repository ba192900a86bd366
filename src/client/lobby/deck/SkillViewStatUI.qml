import QtQuick
import Orvanta

Item {
    implicitWidth: 532
    implicitHeight: 56
    Picture { objectName: "_imgIcon"; y: 6; width: 44; height: 44 }
    Label { objectName: "_textStatName"; x: 58; width: 262; height: parent.height; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 22 }
    Label {
        id: value
        objectName: "_textStatValue"
        x: 330
        height: parent.height
        font.weight: Look.heavy
    }
    Rectangle {
        anchors { left: value.right; leftMargin: 16; verticalCenter: parent.verticalCenter }
        width: change.implicitWidth + 28
        height: 44
        radius: 22
        color: Look.ink
        visible: change.text !== ""
        Label { id: change; objectName: "_textNextLevelStatValue"; anchors.centerIn: parent; font { pixelSize: 28; weight: Look.heavy } }
    }
}
