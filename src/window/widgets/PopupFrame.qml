import QtQuick
import Orvanta

// The frame of a popup, which dims the screen behind it. Its content is laid out in a column below the title.
ScreenFrame {
    id: popup
    property string title
    property alias dim: dim
    property alias panel: panel
    default property alias content: column.data

    takesKeys: true
    TouchArea {
        id: dim
        anchors.fill: parent
        Glass {}
        Dim {
            readonly property bool isCovered: popup.opacity === 1 && panel.scale >= 1
            readonly property real inset: panel.radius  // the hole must not show beside the panel's round corners
            hole: isCovered ? Qt.rect(panel.x + inset, panel.y + inset, panel.width - 2 * inset, panel.height - 2 * inset)
                            : Qt.rect(0, 0, 0, 0)
        }
    }
    Panel {
        id: panel
        anchors.centerIn: parent
        width: column.width + 2 * Look.margin
        height: column.height + 2 * Look.margin
        scale: popup.shown ? 1 : 0.9
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }

        Column {
            id: column
            x: Look.margin
            y: Look.margin
            spacing: Look.gap
            Label {
                text: popup.title
                visible: text !== ""
                font { pixelSize: Look.title; weight: Look.heavy }
            }
        }
    }
}
