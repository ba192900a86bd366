import QtQuick
import Orvanta

// Where one is, and the way back.
Row {
    id: header
    property string closeName
    property alias title: title.text
    property alias titleName: title.objectName
    x: Look.margin
    y: Look.margin
    spacing: Look.margin
    RoundButton { objectName: header.closeName; leadsOut: true; audioID: 20002; icon: Qt.resolvedUrl("icons/back.svg") }
    BigLabel { id: title; anchors.verticalCenter: parent.verticalCenter; size: 60 }  // the sky may be behind it
}
