import QtQuick
import Orvanta

Row {
    spacing: 8
    Repeater {
        model: 5
        RunnerStarUI { objectName: "_runnerStars" }
    }
}
