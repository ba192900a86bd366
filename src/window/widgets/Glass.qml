import QtQuick
import Orvanta

// Blurs the whole stage while it is visible, if the graphics settings allow that (`Surroundings.rich`).
Item {
    id: glass
    property bool isCounted: false
    function updateCount() {
        if (isCounted === visible) return
        isCounted = visible
        Surroundings.panes += visible ? 1 : -1
    }
    onVisibleChanged: updateCount()
    Component.onCompleted: updateCount()
    Component.onDestruction: if (isCounted) --Surroundings.panes
}
