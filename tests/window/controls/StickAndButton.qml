import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Item {
        objectName: "_stick"
        property real maxRange: 80
        x: 100; y: 700; width: 200; height: 200
        Rectangle { objectName: "_knob"; x: 60; y: 60; width: 80; height: 80 }
    }
    Rectangle {
        objectName: "_jump"
        Game.components: [{ type: "ScreenButton", control: "<Gamepad>/buttonSouth" }]
        x: 1600; y: 700; width: 200; height: 200
    }
}
