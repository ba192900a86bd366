import QtQuick
import Orvanta

Panel {
    width: 560
    height: list.height + 40
    TouchArea { anchors.fill: parent }
    Column {
        id: list
        x: 20
        y: 20
        width: parent.width - 40
        spacing: 16
        Label {
            text: Words.interaction_movingplatform_name
            font { pixelSize: 38; weight: Look.heavy }
        }
        Label {
            width: parent.width
            text: Words.editor_path_desc
            wrapMode: Text.WordWrap
            color: Look.textFaint
            font.pixelSize: Look.small
        }
        Row {
            spacing: 10
            RoundButton { objectName: "_btnDeleteNode"; implicitWidth: 80; implicitHeight: 80; icon: Qt.resolvedUrl("../icons/trash.svg"); color: Look.bad }
            PushButton { objectName: "_btnClearPath"; implicitWidth: 200; implicitHeight: 80; text: Words.editor_path_clear }
            PushButton { objectName: "_btnExitPathMode"; implicitWidth: 220; implicitHeight: 80; text: Words.editor_path_done; color: Look.good }
        }
    }
}
