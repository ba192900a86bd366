import QtQuick
import Orvanta

ScreenFrame {
    takesKeys: true
    Rectangle { anchors.fill: parent; color: "#9cc9e8" }
    ScrollArea { objectName: "_vertical"; x: 60; y: 60; width: 700; height: 960 }
    ScrollArea { objectName: "_horizontal"; horizontal: true; vertical: false; x: 820; y: 380; width: 1100; height: 340 }
}
