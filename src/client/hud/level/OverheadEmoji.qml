import QtQuick
import Orvanta

// A speech bubble whose tail points to the runner's head.
Item {
    id: emoji
    property point pivot: Qt.point(0.5, 0.5)
    property real mirrored: 0
    width: 100
    height: 100

    Item {
        id: bubble
        anchors.fill: parent
        transformOrigin: emoji.mirrored ? Item.BottomRight : Item.BottomLeft
        Picture { anchors.fill: parent; source: Qt.resolvedUrl("../icons/bubble.svg"); transform: Scale { origin.x: 50; xScale: emoji.mirrored ? -1 : 1 } }
        Picture { objectName: "_iconImg"; x: 19; y: 14; width: 62; height: 62 }
    }
    SequentialAnimation {
        objectName: "Pop"
        NumberAnimation { target: bubble; property: "scale"; from: 0; to: 1; duration: 300; easing.type: Easing.OutBack }
        PauseAnimation { duration: 1100 }
        NumberAnimation { target: bubble; property: "scale"; to: 0; duration: Look.screen; easing.type: Easing.InBack }
        ScriptAction { script: emoji.Game.call("Gone") }
    }
}
