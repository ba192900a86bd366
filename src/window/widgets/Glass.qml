import QtQuick
import Orvanta

// Blurs the whole stage while it is visible, if the graphics settings allow that (`Surroundings.rich`).
Item {
    id: glass
    property bool seen: false
    function look() {
        if (seen === visible) return
        seen = visible
        Surroundings.panes += seen ? 1 : -1
    }
    onVisibleChanged: look()
    Component.onCompleted: look()
    Component.onDestruction: if (seen) --Surroundings.panes
}
