import QtQuick
import Orvanta

// What tells the themes apart, by their number in StageTheme.
QtObject {
    readonly property list<int> later: [2, 3, 4]  // those that open after the prologue's first stages
    readonly property list<color> colors: [Look.good, Look.good, Look.secondary, Look.zuziru, Look.primary, Look.field]
    readonly property list<url> icons: ["prologue", "prologue", "speedrun", "puzzle", "adventure", "prologue"]
        .map(name => Qt.resolvedUrl("icons/theme_" + name + ".svg"))
}
