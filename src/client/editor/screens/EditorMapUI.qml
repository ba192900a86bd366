import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    component Card: ToggleArea {
        id: card
        property string key
        property string text
        property url icon
        default property alias mark: picture.data
        width: 216
        height: 172
        Block {
            anchors.fill: parent
            color: card.on ? Look.primary : Look.field
            pressed: card.pressed
            Item {
                id: picture
                x: 63
                y: 12
                width: 90
                height: 90
                Picture { anchors.fill: parent; source: card.icon }
            }
            Label {
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 10 }
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 18
                text: card.text
                color: card.on ? Look.textOnColor : Look.text
                font { pixelSize: 28; weight: Look.heavy }
            }
        }
    }

    PopupCloser {}
    Panel {
        anchors { right: parent.right; top: parent.top; rightMargin: Look.gap; topMargin: 140 }
        width: 760
        height: list.height + 2 * Look.margin
        Column {
            id: list
            x: Look.margin
            y: Look.margin
            width: 680
            spacing: 16
            Item {
                width: parent.width
                height: 80
                Label {
                    objectName: "_txtMapName"
                    width: parent.width - copy.width - Look.gap
                    height: parent.height
                    elide: Text.ElideRight
                    font { pixelSize: 42; weight: Look.heavy }
                }
                PushButton { id: copy; objectName: "_btnCopy"; anchors.right: parent.right; implicitHeight: 80; text: Words.editor_save_as }
            }
            ToggleSet {
                id: modes
                width: parent.width
                height: 172
                Row {
                    spacing: 16
                    Card { objectName: "_modes"; group: modes; key: "TimeAttack"; text: Words.mode_timeattack; Picture { objectName: "_imgModes"; property string key: "TimeAttack"; anchors.fill: parent } }
                    Card { objectName: "_modes"; group: modes; key: "Main"; text: Words.mode_main; Picture { objectName: "_imgModes"; property string key: "Main"; anchors.fill: parent } }
                    Card { objectName: "_modes"; group: modes; key: "FallingSky"; text: Words.mode_fallingsky; Picture { objectName: "_imgModes"; property string key: "FallingSky"; anchors.fill: parent } }
                }
            }
            Label { objectName: "_txtModeDesc"; width: parent.width; wrapMode: Text.WordWrap; color: Look.textFaint; font.pixelSize: Look.small }
            ToggleSet {
                id: themes
                width: parent.width
                height: 172
                Row {
                    spacing: 16
                    Card { objectName: "_themes"; group: themes; key: "1"; text: Words.editor_theme_1; icon: Qt.resolvedUrl("../icons/theme_1.svg") }
                    Card { objectName: "_themes"; group: themes; key: "2"; text: Words.editor_theme_2; icon: Qt.resolvedUrl("../icons/theme_2.svg") }
                    Card { objectName: "_themes"; group: themes; key: "3"; text: Words.editor_theme_3; icon: Qt.resolvedUrl("../icons/theme_3.svg") }
                }
            }
            ToggleSet {
                id: cameras
                objectName: "_cameraChoice"
                width: parent.width
                height: 76
                Row {
                    spacing: 16
                    Tab { objectName: "_cameraModes"; property string key: "Share"; group: cameras; text: Words.editor_camera_share; width: 332; implicitHeight: 76 }
                    Tab { objectName: "_cameraModes"; property string key: "Personal"; group: cameras; text: Words.editor_camera_personal; width: 332; implicitHeight: 76 }
                }
            }
            Item {
                width: parent.width
                height: 80
                Label { width: parent.width - back.width - Look.gap; height: parent.height; text: Words.editor_back_at_start }
                Switch { id: back; objectName: "_returnToStartAfterTestPlay"; anchors { right: parent.right; verticalCenter: parent.verticalCenter } }
            }
            Item {
                width: parent.width
                height: 80
                Label {
                    objectName: "_txtNeeds"
                    width: parent.width - reset.width - Look.gap
                    height: parent.height
                    wrapMode: Text.WordWrap
                    font { pixelSize: Look.small; weight: Look.heavy }
                }
                PushButton { id: reset; objectName: "_btnReset"; anchors.right: parent.right; implicitHeight: 80; text: Words.editor_reset; color: Look.bad }
            }
        }
    }
}
