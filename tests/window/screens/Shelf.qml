import QtQuick
import Orvanta

// A list of tall buttons that shows little more than one of them, a long text, and a list whose last row has
// only one button. The button that closes the screen is at the upper left.
ScreenFrame {
    takesKeys: true
    RoundButton { objectName: "_cross"; leadsOut: true }
    ScrollArea {
        x: 100; y: 100; width: 400; height: 500
        contentWidth: 400; contentHeight: 1600
        Column {
            Repeater {
                model: 4
                PushButton { objectName: "_cards"; width: 400; height: 400 }
            }
        }
    }
    ScrollArea {
        objectName: "_text"
        x: 600; y: 100; width: 400; height: 500
        contentWidth: 400; contentHeight: 700
    }
    ScrollArea {
        x: 1100; y: 100; width: 800; height: 500
        PushButton { objectName: "_boxes"; width: 100 }
        PushButton { objectName: "_boxes"; x: 700; width: 100 }
        PushButton { objectName: "_boxes"; y: 130; width: 100 }
    }
}
