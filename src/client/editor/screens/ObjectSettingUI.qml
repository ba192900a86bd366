import QtQuick
import Orvanta

Item {
    width: 520
    height: 90

    component StepButton: RoundButton { Game.components: [{ type: "ClickHandler", intervalTime: 0.25 }] }

    Label { objectName: "_name"; width: 200; height: 90; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 18 }
    StepButton { objectName: "_btnLess"; x: 206; y: 3; width: 84; height: 84; icon: Qt.resolvedUrl("../icons/less.svg") }
    Label {
        objectName: "_value"
        x: 298
        width: 128
        height: 90
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 18
        font.weight: Look.heavy
    }
    StepButton { objectName: "_btnMore"; x: 433; y: 3; width: 84; height: 84; icon: Qt.resolvedUrl("../icons/more.svg") }
    TextField {
        objectName: "_text"
        x: 204
        y: 3
        width: 316
        height: 84
        hint: Words.editor_write
        // Arrow keys that the text field doesn't use would move the selected cell on the map, where Enter
        // builds.
        Keys.onPressed: event => event.accepted = [Qt.Key_Left, Qt.Key_Right, Qt.Key_Up, Qt.Key_Down].includes(event.key)
    }
}
