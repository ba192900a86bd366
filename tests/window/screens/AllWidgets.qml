import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    animated: false
    property real holdTime: 0.25
    property string mood: "Cheerful"

    Row {
        x: 100; y: 100; spacing: 20
        PushButton { objectName: "_button"; width: 200; height: 100; text: "Go" }
        Switch { objectName: "_switch"; width: 200; height: 100 }
        SlideBar { objectName: "_slider"; width: 300; height: 100; to: 100; knob: 100 }
        TextField { objectName: "_input"; width: 300; height: 100 }
    }
    ToggleSet { id: tabs; objectName: "_tabs" }
    Row {
        x: 100; y: 300
        Repeater {
            model: ["Friends", "Global", "Rivals"]
            Tab {
                required property string modelData
                property string key: modelData
                objectName: "_tab"
                width: 200; height: 100
                group: tabs
                on: key === "Friends"
            }
        }
    }
    ScrollArea {
        objectName: "_scroll"
        x: 100; y: 500; width: 400; height: 400
        contentWidth: 400; contentHeight: 1000
        PushButton { objectName: "_inScroll"; y: 50; width: 400; height: 100 }
    }
    Label { objectName: "_label"; x: 600; y: 500; text: "Hello" }
    DropdownBox { objectName: "_dropdown"; x: 800; y: 500; width: 300; height: 100; options: ["New", "Hot", "Old"] }
    PushButton {
        objectName: "_card"
        x: 1200; y: 500; width: 300; height: 300
        RoundButton { objectName: "_cross"; x: 20; y: 20; width: 40; height: 40 }
        RoundButton { objectName: "_star"; x: 70; y: 20; width: 40; height: 40 }
    }
}
