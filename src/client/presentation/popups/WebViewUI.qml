import QtQuick
import Orvanta

PopupFrame {
    title: Words.web_page_title

    Label { text: Words.web_page_text; width: 800; wrapMode: Text.Wrap }
    Label { objectName: "_addressTxt"; width: 800; elide: Text.ElideMiddle; color: Look.textFaint; font.pixelSize: Look.small }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_btnClose"; text: Words.btn_close }
        PushButton { objectName: "_btnOpen"; text: Words.web_page_open; color: Look.primary; preferred: true }
    }
}
