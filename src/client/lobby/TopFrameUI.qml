import QtQuick
import Orvanta

ScreenFrame {
    takesKeys: true
    aside: true

    Row {
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        spacing: Look.margin
        MoneyUI { objectName: "_moneyUis"; currencyType: "Gold"; anchors.verticalCenter: parent.verticalCenter }
        MoneyUI { objectName: "_moneyUis"; currencyType: "Gem"; anchors.verticalCenter: parent.verticalCenter }
        Item {
            width: Look.touch
            height: Look.touch
            RoundButton { objectName: "_settingBtn"; anchors.fill: parent; icon: Qt.resolvedUrl("icons/settings.svg") }
            RoundButton { objectName: "_homeBtn"; anchors.fill: parent; icon: Qt.resolvedUrl("icons/home.svg"); visible: false }
        }
    }
}
