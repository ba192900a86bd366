import QtQuick
import Orvanta

ScreenFrame {
    LobbyBackground { color: "#1f8fff" }
    MapsTabUI { objectName: "_maps" }
}
