import QtQuick
import Orvanta

// Replaces the palette at the lower edge, so that the rest of the map stays free for drawing.
Panel {
    width: bar.width + 2 * Look.gap
    height: 120
    TouchArea { anchors.fill: parent }
    Row {
        id: bar
        x: Look.gap
        anchors { verticalCenter: parent.verticalCenter; verticalCenterOffset: -4 }
        spacing: 14
        Label { height: 80; rightPadding: Look.gap; verticalAlignment: Text.AlignVCenter; objectName: "_txtHelp" }
        RoundButton { objectName: "_btnErase"; implicitWidth: 80; implicitHeight: 80; icon: Qt.resolvedUrl("../icons/trash.svg"); color: Look.bad }
        PushButton { objectName: "_btnClear"; implicitWidth: 200; implicitHeight: 80; text: Words.editor_clear }
        PushButton { objectName: "_btnDone"; preferred: true; implicitWidth: 220; implicitHeight: 80; text: Words.editor_done; color: Look.good }
    }
}
