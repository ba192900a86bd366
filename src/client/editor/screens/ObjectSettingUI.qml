import QtQuick
import Orvanta

Item {
    width: 520
    height: 78

    component StepButton: RoundButton { Game.components: [{ type: "ClickHandler", intervalTime: 0.25 }] }

    Label { objectName: "_name"; width: 200; height: 78; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 18 }
    StepButton { objectName: "_btnLess"; x: 204; width: 84; height: 78; icon: Qt.resolvedUrl("../icons/less.svg") }
    Label {
        objectName: "_value"
        x: 292
        width: 140
        height: 78
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 18
        font.weight: Look.heavy
    }
    StepButton { objectName: "_btnMore"; x: 436; width: 84; height: 78; icon: Qt.resolvedUrl("../icons/more.svg") }
    TextField {
        objectName: "_text"
        x: 204
        width: 316
        height: 78
        hint: Words.editor_write
        // Those that it has no use for would lead over the map, where Enter builds.
        Keys.onPressed: event => event.accepted = [Qt.Key_Left, Qt.Key_Right, Qt.Key_Up, Qt.Key_Down].includes(event.key)
    }
}
