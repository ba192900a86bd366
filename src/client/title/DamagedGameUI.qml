import QtQuick
import Orvanta

// The texts are written here, because the text table may be one of the damaged files.
PopupFrame {
    title: "The game can't start"

    Label { width: 1200; wrapMode: Text.Wrap; text: "Some of its files are missing or damaged. Get it anew, or mend them." }
    Label {
        objectName: "_problem"
        width: 1200
        wrapMode: Text.Wrap
        maximumLineCount: 9
        elide: Text.ElideRight
        color: Look.textFaint
        font.pixelSize: Look.small
    }
    PushButton { objectName: "_btnClose"; anchors.horizontalCenter: parent.horizontalCenter; text: "OK"; color: Look.primary }
}
