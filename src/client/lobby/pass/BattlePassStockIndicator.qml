import QtQuick
import Orvanta

// The number of points in stock, and the time until it is refilled.
Panel {
    implicitWidth: 350
    implicitHeight: 216
    Label { x: 24; y: 16; width: parent.width - 48; height: 40; text: Words.pass_stock; fontSizeMode: Text.Fit; minimumPixelSize: 18; color: Look.textFaint; font { pixelSize: Look.small; weight: Look.heavy } }
    Row {
        x: 20
        y: 66
        spacing: 12
        Picture { objectName: "_imgPassPoint"; width: 64; height: 64 }
        Label { objectName: "_txtStockCount"; height: 64; font { pixelSize: 50; weight: Look.heavy } }
    }
    Row {
        objectName: "_refill"
        x: 24
        y: 148
        spacing: 16
        Label { objectName: "_txtStockRecovery"; height: 44; color: Look.good; font { pixelSize: 34; weight: Look.heavy } }
        Picture { width: 40; height: 40; y: 2; source: Qt.resolvedUrl("../world/icons/clock.svg") }
        Label { objectName: "_txtRefillTime"; height: 44; color: Look.textFaint; font { pixelSize: 34; weight: Look.heavy } }
    }
}
