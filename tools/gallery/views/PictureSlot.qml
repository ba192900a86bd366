import QtQuick
import Orvanta

Column {
    width: 130
    Picture { objectName: "_picture"; width: 110; height: 110; anchors.horizontalCenter: parent.horizontalCenter }
    Label { objectName: "_name"; width: parent.width; font.pixelSize: 14; horizontalAlignment: Text.AlignHCenter; elide: Text.ElideRight }
}
