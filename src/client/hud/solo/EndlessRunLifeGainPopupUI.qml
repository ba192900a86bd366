import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true
    keysPause: Look.readingTime

    component Fact: Column {
        property string title
        property alias textName: number.objectName
        width: 300
        Label { id: number; width: parent.width; horizontalAlignment: Text.AlignHCenter; font { pixelSize: 72; weight: Look.heavy } }
        Label { text: parent.title; width: parent.width; horizontalAlignment: Text.AlignHCenter; color: Look.textFaint; font.weight: Look.heavy }
    }

    MapVoteUI { objectName: "_mapVoteUI"; anchors { left: parent.left; bottom: parent.bottom; margins: 2 * Look.margin } }
    ResultPanel {
        open: screen.shown
        Label {
            objectName: "_txtMapName"
            anchors.horizontalCenter: parent.horizontalCenter
            font { pixelSize: Look.title; weight: Look.heavy }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            height: 220
            spacing: Look.gap
            Item {
                id: heart
                objectName: "_layerLivesWon"
                width: 200
                height: 200
                Picture { anchors.fill: parent; source: Qt.resolvedUrl("../icons/heart.svg") }
                Label { anchors { centerIn: parent; verticalCenterOffset: -6 } objectName: "_txtLivesWon"; text: "+1"; color: Look.textOnColor; font { pixelSize: 76; weight: Look.heavy } }
                SequentialAnimation {
                    running: screen.shown && heart.visible
                    PropertyAction { target: heart; property: "scale"; value: 0 }
                    PauseAnimation { duration: 250 }
                    NumberAnimation { target: heart; property: "scale"; to: 1; duration: 600; easing.type: Easing.OutElastic }
                    SequentialAnimation {
                        loops: Animation.Infinite
                        NumberAnimation { target: heart; property: "scale"; to: 1.06; duration: 450; easing.type: Easing.InOutSine }
                        NumberAnimation { target: heart; property: "scale"; to: 1; duration: 450; easing.type: Easing.InOutSine }
                    }
                }
            }
            Fact { anchors.verticalCenter: parent.verticalCenter; title: Words.endless_lives; textName: "_txtRemainLives" }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            Fact { title: Words.endless_score; textName: "_txtScore" }
            Fact { title: Words.stage_time; textName: "_txtClearTime" }
        }
        BigButton { objectName: "_btnNext"; width: 620; text: Words.endless_next }
        PushButton { objectName: "_btnReturnToLobby"; text: Words.stage_leave; width: 620 }
    }
}
