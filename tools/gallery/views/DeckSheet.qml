import QtQuick
import Orvanta

ScreenFrame {
    Rectangle { anchors.fill: parent; color: "#9cc9e8" }
}
