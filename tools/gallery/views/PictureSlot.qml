import QtQuick
import Orvanta

Column {
    width: 92
    Picture { objectName: "_picture"; width: 80; height: 80; anchors.horizontalCenter: parent.horizontalCenter }
    Label { objectName: "_name"; width: parent.width; font.pixelSize: 11; horizontalAlignment: Text.AlignHCenter; fontSizeMode: Text.HorizontalFit; minimumPixelSize: 4 }
}
