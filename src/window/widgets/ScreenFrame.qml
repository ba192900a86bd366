import QtQuick
import Orvanta

// What every screen begins with: it covers its layer, and fades in and out.
Item {
    id: frame
    property bool shown: false        // the game shows it
    property bool animated: true
    property bool takesKeys: false    // a menu: keys and gamepad operate it, and not the race
    property bool aside: false        // a menu to which keys come only from another one beside it
    property int keysPause: 0         // milliseconds until they do: it comes while somebody is still jumping

    anchors.fill: parent
    visible: shown || opacity > 0
    opacity: shown ? 1 : 0
    enabled: shown                    // what is on its way out takes no touches

    MenuArea { pause: frame.keysPause / 1000; aside: frame.aside; open: frame.takesKeys && frame.shown }

    Behavior on opacity {
        enabled: frame.animated
        NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic }
    }
}
