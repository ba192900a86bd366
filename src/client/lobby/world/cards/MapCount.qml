import QtQuick
import Orvanta

// An icon and a number.
Item {
    id: count
    property string text
    property url icon
    width: label.x + label.implicitWidth
    height: 44
    Picture { width: 38; height: 38; anchors.verticalCenter: parent.verticalCenter; source: count.icon }
    Label { id: label; x: 46; height: parent.height; text: count.text; color: Look.textFaint; font { pixelSize: 28; weight: Look.heavy } }
}
