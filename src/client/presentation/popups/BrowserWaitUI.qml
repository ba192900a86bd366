import QtQuick
import Orvanta

PopupFrame {
    Label { text: Words.web_page_wait; width: 800; wrapMode: Text.Wrap; horizontalAlignment: Text.AlignHCenter; topPadding: Look.gap; bottomPadding: Look.gap }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_btnClose"; text: Words.btn_cancel; preferred: true }
        PushButton { objectName: "_btnOpen"; text: Words.web_page_open_again }
    }
}
