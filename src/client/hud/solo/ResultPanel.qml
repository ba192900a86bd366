import QtQuick
import Orvanta

// The panel of a solo run's result, beside the runner on the podium.
Panel {
    id: panel
    required property bool open
    property alias spacing: column.spacing
    default property alias content: column.data

    anchors { right: parent.right; rightMargin: 2 * Look.margin; verticalCenter: parent.verticalCenter }
    width: column.width + 2 * Look.margin
    height: column.height + 2 * Look.margin
    transform: Translate {
        x: panel.open ? 0 : 400
        Behavior on x { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
    }
    Column {
        id: column
        x: Look.margin
        y: Look.margin
        spacing: Look.gap
    }
}
