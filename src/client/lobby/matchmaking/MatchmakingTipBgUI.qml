import QtQuick
import Orvanta

// A card like those of the runners on the loading screen.
Panel {
    width: 544
    height: 670
    Picture { objectName: "_bgTipImg"; anchors { fill: parent; margins: 16 } fillMode: Image.PreserveAspectCrop }
}
