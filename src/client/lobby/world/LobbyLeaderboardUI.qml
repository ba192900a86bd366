import QtQuick
import Orvanta

PopupFrame {
    id: popup

    Label { objectName: "_txtMapName"; width: 740; height: 64; elide: Text.ElideRight; font { pixelSize: Look.title; weight: Look.heavy } }
    MapLeaderboardUI { objectName: "_board" }
    CloseButton { objectName: "_btnClose"; parent: popup.panel }
}
