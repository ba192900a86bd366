import QtQuick
import Orvanta

ScreenFrame {
    Rectangle { anchors.fill: parent; color: Look.panel }
    Column {
        anchors.centerIn: parent
        spacing: Look.gap
        RunnerStarsIndicatorUI { objectName: "_stars" }
        RunnerUpgradeStatUI { objectName: "_stats" }
    }
}
