import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    Game.components: [{ type: "EventRecorder", name: "screen" }]
    Profile { objectName: "_profile"; x: 200; y: 200 }
    Item {
        objectName: "_panel"
        visible: false
        Item { objectName: "_inPanel"; Game.components: [{ type: "EventRecorder", name: "hidden" }] }
    }
    PushButton { objectName: "_btnClose"; x: 1000; y: 200; width: 200; height: 100 }
    SequentialAnimation {
        objectName: "Curtain"
        PauseAnimation { duration: 20 }
        ScriptAction { script: screen.Game.call("Covered") }
        PauseAnimation { duration: 20 }
        ScriptAction { script: screen.Game.call("Ended") }
    }
    TouchArea { objectName: "_dim"; anchors.fill: parent; visible: false }
}
