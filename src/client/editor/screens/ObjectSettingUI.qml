import QtQuick
import Orvanta

Item {
    width: 520
    height: 70

    component StepButton: RoundButton { Game.components: [{ type: "ClickHandler", intervalTime: 0.25 }] }

    Label { objectName: "_name"; width: 200; height: 64; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 18 }
    StepButton { objectName: "_btnLess"; x: 206; width: 64; height: 64; icon: Qt.resolvedUrl("../icons/less.svg") }
    Label {
        objectName: "_value"
        x: 274
        width: 176
        height: 64
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 18
        font.weight: Look.heavy
    }
    StepButton { objectName: "_btnMore"; x: 454; width: 64; height: 64; icon: Qt.resolvedUrl("../icons/more.svg") }
    TextField {
        objectName: "_text"
        x: 206
        width: 312
        height: 64
        hint: Words.editor_write
        // Those that it has no use for would lead over the map, where Enter builds.
        Keys.onPressed: event => event.accepted = [Qt.Key_Left, Qt.Key_Right, Qt.Key_Up, Qt.Key_Down].includes(event.key)
    }
}
