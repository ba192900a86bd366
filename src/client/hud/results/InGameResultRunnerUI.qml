import QtQuick
import Orvanta

// The plates lie where content/templates/result_stage shows the runners.
ScreenFrame {
    Repeater {
        model: [787, 408, 1170, 1540]
        InGameResultRunnerSlotUI {
            required property int modelData
            objectName: "_runnerSlotUIs"
            x: modelData - width / 2
            y: 872
        }
    }
    BigLabel {
        objectName: "_mapNameTxt"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: Look.margin }
        size: Look.title
    }
}
