import QtQuick
import Orvanta

MapFact {
    Label { objectName: "_txtRunnerTag"; width: parent.width - 190; height: 76; elide: Text.ElideRight; font.pixelSize: 26 }
    Label { objectName: "_txtClearTime"; anchors.right: parent.right; height: 76; font.weight: Look.heavy }
}
