import QtQuick
import Orvanta

// A map's name, and below it a line with its status and creator. Children of this item are added to that
// line.
Item {
    default property alias content: facts.data
    height: 110
    Label { objectName: "_txtMapName"; width: parent.width - 120; height: 64; elide: Text.ElideRight; font { pixelSize: Look.title; weight: Look.heavy } }
    Row {
        id: facts
        y: 66
        height: 40
        spacing: 20
        PublishMark { objectName: "_txtPublishStatus" }
        Label { objectName: "_txtCreatorTag"; height: 40; color: Look.textFaint; font.pixelSize: 28 }
    }
}
