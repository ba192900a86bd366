import QtQuick
import Orvanta

PopupFrame {
    id: popup
    StageThemeLook { id: look }

    Column {
        spacing: Look.gap
        Label {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Words.stage_new_title
            font { pixelSize: 72; weight: Look.heavy }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Look.margin
            Repeater {
                model: look.later
                Rectangle {
                    id: card
                    required property int index
                    required property int modelData
                    width: 300
                    height: 300
                    radius: 2 * Look.radius
                    color: look.colors[modelData]
                    scale: 0
                    Picture { anchors { fill: parent; margins: 30 } source: look.icons[card.modelData] }
                    SequentialAnimation {
                        running: popup.shown
                        PropertyAction { target: card; property: "scale"; value: 0 }
                        PauseAnimation { duration: 300 + 180 * card.index }
                        NumberAnimation { target: card; property: "scale"; to: 1; duration: 450; easing.type: Easing.OutBack }
                    }
                }
            }
        }
        Label {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Words.stage_new_text
            color: Look.textFaint
        }
        BigButton { objectName: "_btnStages"; anchors.horizontalCenter: parent.horizontalCenter; text: Words.stage_new_go }
    }
}
