import QtQuick
import Orvanta

Item {
    property real volume: 1
    Label { objectName: "_btnStart"; text: visible ? "" : Words.btn_strat }
    Repeater {
        model: 2
        Tab { objectName: "_tabs" }
    }
}
