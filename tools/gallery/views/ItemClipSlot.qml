import QtQuick
import Orvanta

Item {
    width: 300
    height: 206
    ItemClip { objectName: "_clip"; width: 300; height: 206; onShowsChanged: time = 1.05 }
    Label { objectName: "_name"; x: 8; font { pixelSize: 22; weight: Look.heavy } }
}
