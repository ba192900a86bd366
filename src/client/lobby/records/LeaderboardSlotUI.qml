import QtQuick
import Orvanta

Item {
    id: row
    property bool own: false
    width: 760
    height: 62

    Rectangle { anchors.fill: parent; radius: 20; color: row.own ? Look.gold : Look.field }
    Label { objectName: "_textNumber"; width: 80; height: parent.height; horizontalAlignment: Text.AlignHCenter; font.weight: Look.heavy }
    Picture { objectName: "_imageCharacter"; x: 88; y: 3; width: 56; height: 56 }
    Label { objectName: "_textName"; x: 168; width: 330; height: parent.height; elide: Text.ElideRight; font.weight: Look.heavy }
    Label { objectName: "_textTime"; anchors { right: parent.right; rightMargin: 24 } height: parent.height; font.weight: Look.heavy }
}
