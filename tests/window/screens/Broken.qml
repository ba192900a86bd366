import QtQuick
import Orvanta

Item {
    property real volume: 1
    Label { objectName: "_btnStart" }
    Repeater {
        model: 2
        Tab { objectName: "_tabs" }
    }
}
