import QtQuick
import Orvanta

ScreenFrame {
    takesKeys: true

    component Count: Column {
        id: count
        property string title
        property alias textName: number.objectName
        width: 300
        Label { id: number; width: parent.width; horizontalAlignment: Text.AlignHCenter; font { pixelSize: 84; weight: Look.heavy } }
        Label { text: count.title; width: parent.width; horizontalAlignment: Text.AlignHCenter; color: Look.textFaint; font.weight: Look.heavy }
    }

    LobbyBackground { color: Look.zuziru }
    LobbyHeader { closeName: "_btnClose"; title: Words.lobby_endless_run }
    ToggleSet {
        id: tabs
        anchors.horizontalCenter: parent.horizontalCenter
        y: 170
        width: row.width
        height: Look.touch
        Row {
            id: row
            spacing: Look.gap
            Tab { objectName: "_difficultyTabs"; property string key: "ChallengeEasy"; group: tabs; width: 300; text: Words.difficulty_easy }
            Tab { objectName: "_difficultyTabs"; property string key: "ChallengeNormal"; group: tabs; width: 300; text: Words.difficulty_normal }
            Tab { objectName: "_difficultyTabs"; property string key: "ChallengeHard"; group: tabs; width: 300; text: Words.difficulty_hard }
        }
    }
    Item {  // the maps of the current run; without one, an explanation
        anchors.horizontalCenter: parent.horizontalCenter
        y: 300
        width: 560
        height: 310
        EndlessRunProgressBar { objectName: "_progressBar"; anchors.horizontalCenter: parent.horizontalCenter; opacity: newGame.visible ? 1 : 0 }
        Panel {
            anchors.fill: parent
            visible: !newGame.visible
            ModeClip { anchors { fill: parent; margins: 14 } shows: "mode_timeattack"; playing: visible }
        }
        Label {
            visible: !newGame.visible
            anchors { left: parent.right; leftMargin: Look.margin }
            width: 520
            height: parent.height
            wrapMode: Text.Wrap
            text: Words.endless_about
            color: Look.textOnColor
            font.weight: Look.heavy
        }
    }
    NextLifeUI {
        objectName: "_nextLife"
        anchors.right: panel.right
        y: 852
        color: Look.textOnColor
    }
    Panel {
        id: panel
        anchors.horizontalCenter: parent.horizontalCenter
        y: 644
        width: counts.width + 2 * Look.margin
        height: 200
        Row {
            id: counts
            anchors.centerIn: parent
            Count { title: Words.endless_score; textName: "_txtClearCounts" }
            Count { title: Words.endless_best; textName: "_txtHighScore" }
            Count { title: Words.endless_rank; textName: "_txtGlobalRank" }
            Item {
                width: 400
                height: 150
                Row {
                    anchors.centerIn: parent
                    spacing: 16
                    Picture { width: 92; height: 92; source: Qt.resolvedUrl("../../hud/icons/heart.svg") }
                    Label { objectName: "_txtRemainingLives"; height: 92; font { pixelSize: 84; weight: Look.heavy } }
                    RoundButton { objectName: "_btnPurchase"; color: Look.good; icon: Qt.resolvedUrl("icons/plus.svg") }
                }
            }
        }
    }
    Row {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        spacing: Look.margin
        PushButton { id: newGame; objectName: "_btnNewGame"; anchors.verticalCenter: parent.verticalCenter; text: Words.endless_new; width: 340; height: 120 }
        BigButton { objectName: "_btnContinue"; width: 560 }
        SkipButton { objectName: "_btnSkip"; countName: "_txtRemainingSkips"; anchors.verticalCenter: parent.verticalCenter; height: 120 }
    }
}
