import QtQuick
import Orvanta

Column {
    property string title
    property bool chosen: false  // set by the C++ class
    property string subSlotClass: "ShopSubSlotUI"
    spacing: 14
    Label { text: parent.title; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
    Flow {
        objectName: "_subSlotArea"
        flow: Flow.TopToBottom
        height: 2 * 306 + Look.gap
        spacing: Look.gap
    }
}
