import QtQuick
import Orvanta

// The root item of every screen. It fills the screen's parent, and fades in and out.
Item {
    id: frame
    property bool shown: false        // set by the game
    property bool animated: true
    property bool takesKeys: false    // a menu: keys and gamepad control it instead of the race
    property bool aside: false        // a menu that only gets the focus from another one beside it
    property int keysPause: 0         // milliseconds for which the opened menu ignores presses

    anchors.fill: parent
    visible: shown || opacity > 0
    opacity: shown ? 1 : 0
    enabled: shown                    // no touches while it fades out

    MenuArea { pause: frame.keysPause / 1000; aside: frame.aside; open: frame.takesKeys && frame.shown }

    Behavior on opacity {
        enabled: frame.animated
        NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic }
    }
}
