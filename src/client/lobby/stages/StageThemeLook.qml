import QtQuick
import Orvanta

// The colours and icons of the themes, by their number in StageTheme.
QtObject {
    readonly property list<int> later: [2, 3, 4]  // the themes that are unlocked by a stage of the prologue
    readonly property list<color> colors: [Look.good, Look.good, Look.secondary, Look.zuziru, Look.primary, Look.field]
    readonly property list<url> icons: ["prologue", "prologue", "speedrun", "puzzle", "adventure", "prologue"]
        .map(name => Qt.resolvedUrl("icons/theme_" + name + ".svg"))
}
