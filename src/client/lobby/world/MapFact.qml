import QtQuick
import Orvanta

// A line with a title and a value of a map.
Item {
    id: fact
    property string title
    property alias valueName: value.objectName
    default property alias content: holder.data
    width: 600
    height: 76
    Rectangle { anchors.fill: parent; radius: 20; color: Look.field }
    Label { x: 24; height: parent.height; text: fact.title; color: Look.textFaint; font.pixelSize: 28 }
    Item {
        id: holder
        anchors { fill: parent; leftMargin: 150; rightMargin: 24 }
        Label { id: value; anchors.right: parent.right; height: 76; font.weight: Look.heavy }
    }
}
