import QtQuick
import Orvanta

MapFact {
    valueName: "_txtClearTime"
    Label { objectName: "_txtRunnerTag"; width: parent.width - 190; height: 76; elide: Text.ElideRight; font.pixelSize: 26 }
}
