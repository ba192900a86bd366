import QtQuick
import Orvanta

TouchArea {
    id: stand
    // Set by the C++ class: the model's name, and how far the player has turned the model.
    property string asset
    property real angle
    property alias model: model

    function playOnce(clip, seconds) { model.loops = false; model.play(clip, seconds) }

    ModelPicture {
        id: model
        anchors.fill: parent
        asset: stand.asset
        turn: -148 - stand.angle
        onFinished: { loops = true; play("Idle", 1.6) }
    }
    SequentialAnimation { objectName: "Greet"; ScriptAction { script: stand.playOnce("Greet", 1.4) } }
    SequentialAnimation { objectName: "Cheer"; ScriptAction { script: stand.playOnce("Win", 1.6) } }
    SequentialAnimation {
        objectName: "Perform"  // repeats the runner's skill
        loops: Animation.Infinite
        PauseAnimation { duration: 900 }
        ScriptAction { script: stand.playOnce("Skill1", 0.7) }
        PauseAnimation { duration: 1900 }
    }
}
