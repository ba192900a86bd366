import QtQuick
import Orvanta

// The plates are below the runners of content/templates/result_stage.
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
