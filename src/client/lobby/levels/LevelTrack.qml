import QtQuick
import Orvanta

// Levels side by side, with a bar that shows the player's progress.
ScrollArea {
    id: track
    property real contentSpace: 8
    property real playerPosition: 0  // from 0 to 1, set by LevelRewardUI
    readonly property real passed: playerPosition * (contentWidth + contentSpace)
    horizontal: true
    vertical: false
    height: 590

    Rectangle { y: 464; width: track.contentWidth; height: 32; radius: 16; color: Look.ink; opacity: 0.5 }
    Rectangle {
        y: 464
        width: Math.min(track.passed, track.contentWidth)
        height: 32
        radius: 16
        color: Look.gold
        border { color: Look.ink; width: 5 }
        Behavior on width { NumberAnimation { duration: 900; easing.type: Easing.OutCubic } }
    }
}
