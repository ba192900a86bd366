import QtQuick
import Orvanta

Row {
    spacing: 4

    Repeater {
        model: 4
        RacePositionPlayerUI { objectName: "_racePositionPlayerUIs" }
    }

    // When the order changes, runners who move up jump over the others.
    move: Transition {
        id: change
        readonly property bool forward: change.ViewTransition.destination.x < (change.ViewTransition.item?.x ?? 0)
        NumberAnimation { property: "x"; duration: 500; easing.type: Easing.InOutQuad }
        SequentialAnimation {
            NumberAnimation { property: "y"; to: change.forward ? -40 : 40; duration: 250; easing.type: Easing.OutQuad }
            NumberAnimation { property: "y"; to: 0; duration: 250; easing.type: Easing.InQuad }
        }
    }
}
