import QtQuick
import Orvanta

// The countdown is above the runners, who stand in the middle of the screen until the race begins.
ScreenFrame {
    id: screen

    Panel {
        objectName: "_playerInfo"
        // Above the controls.
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 315 }
        width: info.width + 4 * Look.margin
        height: info.height + 2 * Look.gap
        radius: height / 2
        scale: screen.shown ? 1 : 0.6
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }

        Column {
            id: info
            anchors.centerIn: parent
            Label { objectName: "_textMapName"; anchors.horizontalCenter: parent.horizontalCenter; font { pixelSize: Look.title; weight: Look.heavy } }
            Label { objectName: "_textMapCreator"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textFaint; font.pixelSize: Look.small }
            Label { objectName: "_textMapModeDescription"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textFaint }
        }
    }
    BigLabel { id: count; objectName: "_count"; x: (parent.width - width) / 2; y: 150; size: 260; color: Look.gold; Beat { target: count } }
    BigLabel { id: go; objectName: "_go"; x: (parent.width - width) / 2; y: 170; size: 230; text: Words.countdown_go; fadingItem: screen; Beat { target: go } }
}
