import QtQuick
import Orvanta

PopupFrame {
    title: Words.region_title

    ScrollArea { objectName: "_regionListUI"; width: 720; height: 400 }
    PushButton { objectName: "_btnSelect"; anchors.horizontalCenter: parent.horizontalCenter; text: Words.region_select; color: Look.primary; width: 380 }
}
