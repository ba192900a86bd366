import QtQuick
import Orvanta

RewardStage {
    id: stage
    canvas.objectName: "_btnBox"
    answer: Words.loot_box_open

    Picture {
        id: box
        objectName: "_imgBox"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 110 }
        width: 310
        height: 310
        transformOrigin: Item.Bottom
    }
    BigLabel {
        objectName: "_txtBoxName"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 100 }
        size: 64
    }

    // Something in it wants out.
    SequentialAnimation {
        running: stage.shown && !opening.running
        loops: Animation.Infinite
        PauseAnimation { duration: 900 }
        NumberAnimation { target: box; property: "rotation"; to: 5; duration: 70 }
        NumberAnimation { target: box; property: "rotation"; to: -5; duration: 100 }
        NumberAnimation { target: box; property: "rotation"; to: 4; duration: 90 }
        NumberAnimation { target: box; property: "rotation"; to: 0; duration: 70 }
    }
    SequentialAnimation {
        id: opening
        objectName: "Open"
        NumberAnimation { target: box; property: "scale"; to: 0.8; duration: 160; easing.type: Easing.OutQuad }
        NumberAnimation { target: box; property: "scale"; to: 1.5; duration: 180; easing.type: Easing.OutBack }
        ScriptAction { script: stage.Game.call("Opened") }
        PropertyAction { target: box; property: "scale"; value: 1 }
    }
}
