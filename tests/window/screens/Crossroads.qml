import QtQuick
import Orvanta

// A menu with a button in the middle and an item on each side. Another button is covered by a touch area.
ScreenFrame {
    takesKeys: true
    PushButton { objectName: "_north"; x: 800; y: 100 }
    PushButton { objectName: "_west"; x: 200; y: 500 }
    PushButton { objectName: "_middle"; x: 800; y: 500; preferred: true }
    SlideBar { objectName: "_east"; x: 1300; y: 500; value: 0.5 }
    PushButton { objectName: "_south"; x: 800; y: 900 }
    PushButton { objectName: "_covered"; x: 800; y: 700 }
    TouchArea { x: 700; y: 690; width: 500; height: 120 }
}
