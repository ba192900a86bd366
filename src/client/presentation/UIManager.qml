import QtQuick
import Orvanta

// The layers that contain all screens.
Item {
    anchors.fill: parent
    Repeater {
        model: ["Bottom", "Center", "Top", "Loading", "Popup"]
        Item {
            required property string modelData
            readonly property string key: modelData
            objectName: "_uiLayers"
            anchors.fill: parent
        }
    }
    ScreenTransitionUI { objectName: "_screenTransitionUI" }
}
