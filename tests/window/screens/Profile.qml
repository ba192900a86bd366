import QtQuick
import Orvanta

Panel {
    width: 400; height: 200
    Label { objectName: "_name"; text: Words.nobody }
    PushButton { objectName: "_btnClose"; y: 80; Game.components: [{ type: "EventRecorder", name: "inner button" }] }
}
