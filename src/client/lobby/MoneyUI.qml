import QtQuick
import Orvanta

Item {
    id: money
    property string currencyType: "Gold"
    property real amount: -1  // set by MoneyUI; negative until then
    property real shownAmount: amount

    implicitWidth: 250
    implicitHeight: 76

    Behavior on shownAmount {
        enabled: money.shownAmount >= 0
        NumberAnimation { duration: 900; easing.type: Easing.OutCubic }
    }

    ButtonArea {
        id: button
        objectName: "_btn"
        readonly property real corner: height / 2
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: height / 2; color: Look.ink; opacity: button.pressed ? 0.85 : 0.62 }
        Label {
            objectName: "_value"
            anchors { fill: parent; leftMargin: 82; rightMargin: 28 }
            horizontalAlignment: Text.AlignRight
            // Shrinks amounts from a million on, because the icon would cover their first digits. With the
            // minimum size, the highest amount that an account can have just fits.
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 20
            text: money.shownAmount < 0 ? "---" : Math.round(money.shownAmount).toLocaleString(Qt.locale("en"), "f", 0)
            color: Look.textOnColor
            font { pixelSize: 38; weight: Look.heavy }
        }
    }
    Picture {
        id: icon
        objectName: "_icon"
        x: -8
        anchors.verticalCenter: parent.verticalCenter
        width: 86
        height: 86
        scale: money.shownAmount !== money.amount ? 1.15 : 1
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }
    }
    Rectangle {  // a plus sign, because a press leads to more
        x: 52
        y: 44
        width: 34
        height: 34
        radius: 17
        color: Look.good
        border { color: Look.ink; width: 4 }
        Rectangle { anchors.centerIn: parent; width: 16; height: 4; radius: 2; color: Look.textOnColor }
        Rectangle { anchors.centerIn: parent; width: 4; height: 16; radius: 2; color: Look.textOnColor }
    }
    CurrencyAcquireEffectUI {
        objectName: "_acquireEffectUI"
        x: icon.x + icon.width / 2
        y: money.height / 2
        source: icon.source
    }
}
