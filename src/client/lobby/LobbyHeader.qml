import QtQuick
import Orvanta

// The title of a lobby screen, with the button that closes the screen.
Row {
    id: header
    property string closeName
    property alias title: title.text
    property alias titleName: title.objectName
    x: Look.margin
    y: Look.margin
    spacing: Look.margin
    RoundButton { objectName: header.closeName; leadsOut: true; audioID: 20002; icon: Qt.resolvedUrl("icons/back.svg") }
    // BigLabel has an outline, so it can also be read in front of the sky.
    BigLabel { id: title; anchors.verticalCenter: parent.verticalCenter; size: 60 }
}
