import QtQuick
import Orvanta

// A heart for a life. When the life is lost, the heart disappears and a dot stays.
Item {
    id: heart
    property bool shown: true
    width: 42
    height: 42

    Rectangle { anchors.centerIn: parent; width: 20; height: 20; radius: 10; color: Qt.alpha(Look.ink, 0.55) }
    Picture {
        anchors.fill: parent
        source: Qt.resolvedUrl("../icons/heart.svg")
        scale: heart.shown ? 1 : 0
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: heart.shown ? Easing.OutBack : Easing.InBack } }
    }
}
