import QtQuick
import Orvanta

Column {
    spacing: 8
    Repeater {
        model: 8
        RunnerStat { objectName: "_slotUIList" }
    }
}
