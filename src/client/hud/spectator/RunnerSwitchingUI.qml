import QtQuick
import Orvanta

ScreenFrame {
    takesKeys: true
    keysPause: Look.reactionTime

    PushButton {
        objectName: "_btnOpenSwitchingUI"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 140 }
        text: Words.runner_switching_open
        color: Look.primary
    }
    PopupFrame {
        objectName: "_runnerSwitchingPopup"
        title: Words.runner_switching_title
        ToggleSet {
            id: offer
            canAllBeOff: true
            width: slots.width
            height: slots.height
            Row {
                id: slots
                spacing: 1.5 * Look.gap
                RunnerSwitchingSlotUI { objectName: "_runnerSwitchingSlotUIs"; group: offer }
                RunnerSwitchingSlotUI { objectName: "_runnerSwitchingSlotUIs"; group: offer }
                RunnerSwitchingSlotUI { objectName: "_runnerSwitchingSlotUIs"; group: offer }
            }
        }
        Row {
            spacing: Look.gap
            PushButton { objectName: "_btnAllReset" }
            PushButton { objectName: "_btnCloseSwitchingUI"; text: Words.runner_switching_keep }
            PushButton { objectName: "_btnSwitchRunner"; text: Words.runner_switching_choose; color: Look.primary }
        }
    }
}
