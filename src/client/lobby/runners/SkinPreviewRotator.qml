import QtQuick
import Orvanta

TouchArea {
    id: stand
    property string asset  // the game sets it,
    property real angle    // and how far he was turned
    property alias model: model

    ModelPicture {
        id: model
        anchors.fill: parent
        asset: stand.asset
        turn: -148 - stand.angle
        onFinished: { loops = true; play("Idle", 1.6) }
    }
    SequentialAnimation {
        objectName: "Greet"
        ScriptAction { script: { model.loops = false; model.play("Greet", 1.4) } }
    }
}
