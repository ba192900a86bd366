import QtQuick
import Orvanta

MapCard {
    Row {
        objectName: "_layerMapStats"
        x: 26
        y: 322
        spacing: 16
        MapCount { objectName: "_txtLikesCount"; icon: Qt.resolvedUrl("../icons/like.svg") }
        MapCount { objectName: "_txtPlayedCount"; icon: Qt.resolvedUrl("../icons/runs.svg") }
        MapCount { objectName: "_txtFinishedCount"; icon: Qt.resolvedUrl("../icons/goal.svg") }
    }
    PublishMark { objectName: "_txtPublishStatus"; x: 26; y: 324 }
    RoundButton {
        objectName: "_btnPlay"
        anchors { right: parent.right; rightMargin: 22; bottom: parent.bottom; bottomMargin: 14 }
        width: 108
        height: 108
        color: Look.primary
        icon: Qt.resolvedUrl("../icons/play.svg")
    }
    HeartButton { objectName: "_btnFavorite"; anchors { right: parent.right; top: parent.top; margins: 12 } }
}
