import QtQuick
import Orvanta

ScreenFrame {
    id: world
    takesKeys: true

    LobbyBackground { color: "#1a7fe8" }
    DailyPuzzleTabUI { objectName: "_dailyPuzzleTab"; visible: false }
    MapsTabUI { objectName: "_mapsTab"; visible: false }
    MyMapsTabUI { objectName: "_myMapsTab"; visible: false }
    LobbyHeader { id: header; closeName: "_btnBack" }
    ToggleSet {
        id: menu
        objectName: "_menu"
        x: Look.margin + Look.touch + Look.margin
        y: Look.margin
        width: 800
        height: Look.touch
        Row {
            spacing: 14
            Tab { objectName: "_toggleMaps"; property string key: "DailyPuzzle"; group: menu; text: Words.puzzle_title }
            Tab { objectName: "_toggleMaps"; property string key: "Maps"; group: menu; text: Words.world_maps }
            Tab { objectName: "_toggleMaps"; property string key: "MyMaps"; group: menu; text: Words.world_my_maps }
        }
    }
}
