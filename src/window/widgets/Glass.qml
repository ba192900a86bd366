import QtQuick
import Orvanta

// The stage behind it is blurred, if a graphics card draws it.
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
